const INSIDE = 'inside'

/**
 * Hands the system's "back" to the app. The browser's history carries nothing else: one entry is kept above the
 * first, and each "back" takes it off. `answer` is false when the app has nowhere to go back to: then it is left.
 * Where nothing was open before it, the app stays; so run what this gives when a page opens: there is a way back again.
 */
export function listenBackButton(answer: () => boolean): () => void {
  const guard = () => {
    if (history.state !== INSIDE) history.pushState(INSIDE, '')
  }
  guard()
  addEventListener('popstate', () => {
    if (answer()) guard()
    else history.back()
  })
  return guard
}
