import type { GuardModel } from '../../models/guard'

/** The person's own place in the ranking, as a text. */
export function ownRankText({ score, rank }: Pick<GuardModel, 'score' | 'rank'>): string {
  if (score < 1) return '-'
  return rank > 99 || rank < 0 ? '99+' : String(rank)
}
