import { mediaUrl, settings } from '../core/settings'

// Which web pages are ours, and what they may ask the app for.

/** On a developer's machine: its two names, which are two hosts to a browser. */
const OTHER_NAMES: Readonly<Record<string, string>> = { localhost: '127.0.0.1', '127.0.0.1': 'localhost' }

/** The origin of our web pages: never that of the app, since there they could read it. Null: there is no other. */
function h5Origin(): string | null {
  if (settings.h5Host) return `https://${settings.h5Host}`
  const { protocol, hostname, port } = location
  const other = OTHER_NAMES[hostname]
  return other ? `${protocol}//${other}${port && `:${port}`}` : null
}

/**
 * What a web page may ask the app for: ours for anything, the login as well; the terms for their title and bar. Those lie
 * beside what people have uploaded. Null: it may only be looked at.
 */
export type Trust = 'all' | 'titleAndBar' | null

export function trustIn(url: string): Trust {
  const { origin, pathname } = new URL(url)
  if (origin === location.origin) return null
  if (origin === h5Origin()) return 'all'
  return origin === mediaUrl() && /^\/term\/[\w./-]+$/.test(pathname) ? 'titleAndBar' : null
}

/** The full address of one of our web pages. A host in `address` is replaced by theirs. */
export function toH5Url(address: string): string {
  const host = h5Origin() ?? location.origin
  if (!address.startsWith('http')) return host + address
  try {
    const { pathname, search, hash } = new URL(address)
    return host + pathname + search + hash
  } catch {
    return address
  }
}
