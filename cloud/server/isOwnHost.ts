import { isIP } from 'node:net'
import { hostname } from 'node:os'

const NAMES = ['localhost', hostname().toLowerCase(), `${hostname().toLowerCase()}.local`]

/**
 * Whether a request means this machine: by one of its names, or by an address. The owner of any other name can lead it
 * here after a page of theirs has opened under it, and that page could then read whatever the cloud answers.
 */
export function isOwnHost(host: string): boolean {
  if (!URL.canParse(`http://${host}`)) return false
  const { hostname: name } = new URL(`http://${host}`)
  return NAMES.includes(name) || isIP(name.replace(/^\[|\]$/g, '')) > 0
}
