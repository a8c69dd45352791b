/** Links of this app that are opened elsewhere. */
export interface AppLinks {
  listen(hear: (link: string) => void): void
}

const isOwn = (link: unknown): link is string => typeof link === 'string' && link.startsWith('pelmo://')

/** The app's address carries one, `/?link=pelmo://develop`; a running app hears them from its other windows. */
export class BrowserAppLinks implements AppLinks {
  listen(hear: (link: string) => void) {
    addEventListener('message', ({ origin, data }) => {
      if (origin === location.origin && isOwn(data)) hear(data)
    })
    const first = new URLSearchParams(location.search).get('link')
    if (isOwn(first)) hear(first)
  }
}
