/**
 * Hands the system's "back" to the app. The browser's history carries nothing else: one entry is kept above the
 * first, and each "back" takes it off. `answer` is false when the app has nowhere to go back to: then it is left.
 */
export function listenBackButton(answer: () => boolean) {
  const guard = () => history.pushState('inside', '')
  if (history.state !== 'inside') guard()
  addEventListener('popstate', () => {
    if (answer()) guard()
    else history.back()
  })
}
