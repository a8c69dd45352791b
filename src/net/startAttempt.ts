import { expectAnswer } from '../core/reachability'

/**
 * One try of what may be tried again. On a dead connection it would hang: it is ended once the server answers others, and
 * has to begin anew if `isDead()`. What may only be slow is ended at the first try alone, or it would never be answered.
 * Call `end` after each try, and `noteSign` whenever a part has gone or come.
 */
export function startAttempt(outer: AbortSignal | undefined, isFirst: boolean) {
  const attempt = new AbortController()
  const cancel = () => attempt.abort()
  let isDead = false
  const { noteSign, end } = expectAnswer({
    onDead(isCertain) {
      if (!isCertain && !isFirst) return
      isDead = true
      cancel()
    },
  })
  outer?.addEventListener('abort', cancel)
  if (outer?.aborted) cancel()
  return {
    signal: attempt.signal,
    noteSign,
    isDead: () => isDead && !outer?.aborted,
    end() {
      outer?.removeEventListener('abort', cancel)
      end()
    },
  }
}
