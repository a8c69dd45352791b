import type { LTPrisesModel } from '../../models/luckyTree'
import { openDialog } from '../../ui/layers/open'

export interface Reward {
  /** The room where a box is opened; 0 outside of rooms. */
  roomId: number
  prizes?: readonly LTPrisesModel[]
  /** An extra prize, for luck or for the number of draws this week. */
  featured?: LTPrisesModel
  isOfWeek?: boolean
  /** Shows what was in a box whose dialog has closed before it was open. */
  showLate(prizes: readonly LTPrisesModel[]): void
}

/** Shows what was won, and what was in a box that the person opens at once. Resolves when all of it has been seen. */
export async function showLuckTreeRewardDialog(
  roomId: number,
  reward: Omit<Reward, 'roomId' | 'showLate'>,
): Promise<void> {
  const inside = await openDialog<Reward, readonly LTPrisesModel[]>(
    'luck_tree_reward_dialog',
    () => import('./LuckTreeRewardDialog'),
    { roomId, ...reward, showLate: (prizes) => void showLuckTreeRewardDialog(roomId, { prizes }) },
    { isDismissible: false, outlivesPage: true },
  )
  if (inside) await showLuckTreeRewardDialog(roomId, { prizes: inside })
}
