const PATIENCE_MS = 3000

const codeOf = (page: Document) => page.querySelector('script[type=module]')?.getAttribute('src')

/** Whether the server has another version than the one that runs here, whose code can't be loaded any more then. */
export async function hasNewerVersion(): Promise<boolean> {
  try {
    const answer = await fetch(import.meta.env.BASE_URL, {
      cache: 'no-cache',
      signal: AbortSignal.timeout(PATIENCE_MS),
    })
    const newest = codeOf(new DOMParser().parseFromString(await answer.text(), 'text/html'))
    // Not so for the login page of a public network, or a gateway's error page.
    return !!newest?.includes('/code/') && newest !== codeOf(document)
  } catch {
    return false
  }
}
