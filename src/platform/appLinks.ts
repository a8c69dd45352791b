import { persistentId } from './device'

/** A link that anybody may have laid before the person. Whatever does more than show something asks them first. */
export class OutsideLink {
  constructor(private readonly address: string) {}

  toString() {
    return this.address
  }
}

/** Links into this app (`pelmo://…`) that are opened outside it. Only those of the app itself are plain texts. */
export interface AppLinks {
  listen(hear: (link: string | OutsideLink) => void): void
}

const isOwn = (link: unknown): link is string => typeof link === 'string' && link.startsWith('pelmo://')

/** Only this device knows it: `/?link=…&key=…` comes from the app itself, or from one of its notifications. */
export const noticeKey = () => persistentId('notice_key', 16)

/** Takes the link from the app's address, `/?link=pelmo://develop`, and later ones from the app's other windows. */
export class BrowserAppLinks implements AppLinks {
  private readonly first = new URL(location.href).searchParams.get('link')
  private readonly isFromApp = takeKey() === noticeKey()

  listen(hear: (link: string | OutsideLink) => void) {
    addEventListener('message', ({ origin, data }) => {
      if (origin === location.origin && isOwn(data)) hear(data)
    })
    if (isOwn(this.first)) hear(this.isFromApp ? this.first : new OutsideLink(this.first))
  }
}

/** Loads the app anew, and lets it open a link of its own then. */
export function reloadWithLink(link: string) {
  const address = new URL(location.href)
  address.searchParams.set('link', link)
  address.searchParams.set('key', noticeKey())
  history.replaceState(history.state, '', address)
  location.reload()
}

/** Takes the key out of the address: people copy that to others. */
function takeKey(): string | null {
  const address = new URL(location.href)
  const key = address.searchParams.get('key')
  address.searchParams.delete('key')
  if (key !== null) history.replaceState(history.state, '', address)
  return key
}
