import type { Layer } from '../../core/layers'
import { isObject } from '../../models/fieldTypes'
import { toH5Url } from '../hosts'

interface WebInput {
  /** Null: the address cannot be shown. */
  url: string | null
  title: string
  hasBar: boolean
  /** Whether links in the page may lead to other pages. */
  mayLeave: boolean
}

/** Reads what a web page is opened with, by another page or by a link, whose parameters are all texts. */
export function readWebInput(page: Layer): WebInput {
  const input = isObject(page.arguments) ? page.arguments : page.parameters
  const isOn = (key: string, fallback: boolean) =>
    input[key] === undefined ? fallback : input[key] === true || input[key] === 'true'
  return {
    url: readAddress(input.url),
    title: typeof input.title === 'string' ? input.title : '',
    hasBar: isOn('show_app_nav_bar', false),
    mayLeave: isOn('allow_web_nav', true),
  }
}

/** The address to show. A path names one of our pages, and so does the app's own address: it must not load in a frame. */
export function readAddress(given: unknown): string | null {
  if (typeof given !== 'string') return null
  try {
    // Links may carry it encoded once more. A whole address stays as it is: its own parameters are encoded as well.
    const address = /^(https?:|\/)/i.test(given) ? given : decodeURIComponent(given)
    const { protocol, origin, href } = new URL(address.startsWith('/') ? toH5Url(address) : address)
    if (!/^https?:$/.test(protocol)) return null
    return origin === location.origin ? toH5Url(href) : href
  } catch {
    return null
  }
}
