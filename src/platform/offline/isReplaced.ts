const PATIENCE_MS = 3000

const codeOf = (page: Document) => page.querySelector('script[type=module]')?.getAttribute('src')

/** Whether the server gives out another version than the one that runs here, and with it no more of this one's code. */
export async function isReplaced(): Promise<boolean> {
  try {
    const answer = await fetch(import.meta.env.BASE_URL, {
      cache: 'no-cache',
      signal: AbortSignal.timeout(PATIENCE_MS),
    })
    const newest = codeOf(new DOMParser().parseFromString(await answer.text(), 'text/html'))
    // The page of a portal, or of a broken gateway, has no code of ours.
    return !!newest?.includes('/code/') && newest !== codeOf(document)
  } catch {
    return false
  }
}
