import { whenDone } from '../net/whenDone'
import { showLoading } from '../ui/loading'
import { setUserBlocked } from './relationApi'

type Listener = (userId: number) => void
const listeners = new Set<Listener>()

/** Calls `hear` with each person who gets blocked, so that lists can drop what they wrote. */
export function onBlocked(hear: Listener): () => void {
  listeners.add(hear)
  return () => listeners.delete(hear)
}

/** Blocks or unblocks somebody. */
export const changeBlocked = (userId: number, isBlack: boolean) =>
  showLoading(() =>
    whenDone(setUserBlocked(userId, isBlack), () => {
      if (isBlack) for (const hear of listeners) hear(userId)
    }),
  )
