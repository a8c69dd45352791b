import { Listeners } from '../core/Listeners'
import { whenDone } from '../net/whenDone'
import { showLoading } from '../ui/loading'
import { setUserBlocked } from './relationApi'

const listeners = new Listeners<(userId: number) => void>()

/** Calls `hear` with each person who gets blocked, so that lists can drop what they wrote. */
export const onBlocked = (hear: (userId: number) => void) => listeners.add(hear)

/** Blocks or unblocks somebody. */
export const changeBlocked = (userId: number, isBlack: boolean) =>
  showLoading(() =>
    whenDone(setUserBlocked(userId, isBlack), () => {
      if (isBlack) listeners.tell((hear) => hear(userId))
    }),
  )
