import type { Layer } from '../../core/layers'
import { isObject } from '../../models/kinds'
import { toH5Url } from '../hosts'

interface WebInput {
  /** Null: there is nothing that could be shown. */
  url: string | null
  title: string
  hasBar: boolean
  mayLeave: boolean
}

/** What a web page was opened with: by another page, or by a link, where everything is a text. */
export function readWebInput(page: Layer): WebInput {
  const input = isObject(page.arguments) ? page.arguments : page.parameters
  const isOn = (key: string, none: boolean) =>
    input[key] === undefined ? none : input[key] === true || input[key] === 'true'
  return {
    url: readAddress(input.url),
    title: typeof input.title === 'string' ? input.title : '',
    hasBar: isOn('show_app_nav_bar', false),
    mayLeave: isOn('allow_web_nav', true),
  }
}

/** A path stands for one of our pages, and so does the app's own address: in a frame it would be let into the app. */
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
