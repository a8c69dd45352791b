const LIMIT_MS = 10_000

type Visit = (url: string, options?: { isAnswer: boolean }) => void

/**
 * Runs inside our web pages: has the app open what links and forms lead to. A page that moved on by itself would enter
 * the browser's history, and "back" would turn it in place of closing it.
 */
export function openLinksInApp(visit: Visit) {
  addEventListener('click', (event) => {
    const link = event.composedPath().find((one): one is HTMLAnchorElement => one instanceof HTMLAnchorElement)
    if (!link?.href || event.defaultPrevented) return
    event.preventDefault()
    if (link.href.split('#')[0] === location.href.split('#')[0]) location.replace(link.href)
    else visit(link.href)
  })

  addEventListener('submit', (event) => {
    if (event.defaultPrevented) return
    event.preventDefault()
    const form = event.target as HTMLFormElement
    const values = new URLSearchParams(new FormData(form, event.submitter) as any)
    if (form.method === 'get') return visit(`${form.action.split('?')[0]}?${values}`)
    fetch(form.action, { method: 'POST', body: values, signal: AbortSignal.timeout(LIMIT_MS) }).then(
      ({ url }) => visit(url, { isAnswer: true }),
      () => visit(form.action, { isAnswer: true }), // nobody answers: the app says so
    )
  })
}
