/*
 * Turns a score and a rank into a short text for display.
 */
import type { GuardModel } from '../../models/guard'

/** Where one stands oneself. */
export function placeText({ score, rank }: Pick<GuardModel, 'score' | 'rank'>): string {
  if (score < 1) return '-'
  // Rank 99 gives "99", while 100 and -1 both give "99+".
  return rank > 99 || rank < 0 ? '99+' : String(rank)
}
