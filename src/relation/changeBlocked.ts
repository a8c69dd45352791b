import { fetchUserDetail } from '../account/accountApi'
import { showLoading } from '../ui/loading'
import { setUserBlocked } from './relationApi'

type Listener = (userId: number) => void
const listeners = new Set<Listener>()

/** Calls `hear` with each person who gets blocked, so that lists can drop what they wrote. */
export function onBlocked(hear: Listener): () => void {
  listeners.add(hear)
  return () => listeners.delete(hear)
}

/** Blocks or unblocks somebody, and tells whether it worked. */
export async function changeBlocked(userId: number, isBlack: boolean): Promise<boolean> {
  const isDone = await showLoading(async () => {
    const answer = await setUserBlocked(userId, isBlack)
    return (
      answer.isSuccess || (answer.status === 'unclear' && (await fetchUserDetail(userId)).data?.isBlack === isBlack)
    )
  })
  if (isDone && isBlack) for (const hear of listeners) hear(userId)
  return isDone
}
