/** Links into this app (`pelmo://…`) that are opened outside it. */
export interface AppLinks {
  listen(hear: (link: string) => void): void
}

const isOwn = (link: unknown): link is string => typeof link === 'string' && link.startsWith('pelmo://')

/** Takes the link from the app's address, `/?link=pelmo://develop`, and later ones from the app's other windows. */
export class BrowserAppLinks implements AppLinks {
  listen(hear: (link: string) => void) {
    addEventListener('message', ({ origin, data }) => {
      if (origin === location.origin && isOwn(data)) hear(data)
    })
    const first = new URLSearchParams(location.search).get('link')
    if (isOwn(first)) hear(first)
  }
}
