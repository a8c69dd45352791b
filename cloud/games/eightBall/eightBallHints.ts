import { type GameText, tr } from '../page/tr'
import type { Seat } from '../Rules'
import { EIGHT, type EightBall, type Foul, groupOfSeat, targetsOf } from './balls'

const fouls: Record<Foul, GameText> = {
  white: '犯规 · 白球落袋',
  nothing: '犯规 · 没碰到球',
  wrong: '犯规 · 先碰错球',
}

/** A foul or another result of the last shot that the balls alone don't show. */
export function newsOf(state: EightBall): string | null {
  const { shot, winner } = state
  if (!shot) return null
  const hasEight = shot.fell.includes(EIGHT)
  if (winner === shot.by) return null
  if (winner !== null)
    return tr(shot.foul && targetsOf(state, shot.by).includes(EIGHT) ? '黑八落袋时犯规' : '黑八过早落袋')
  if (shot.foul) return tr(fouls[shot.foul])
  return hasEight ? tr('开球进黑八，放回原位') : null
}

/** What somebody has to do whose turn it is. */
export function hintFor(state: EightBall, seat: Seat): string | null {
  if (state.turn !== seat) return null
  if (state.isFree) return tr('自由球，可拖动白球')
  const group = groupOfSeat(state, seat)
  if (!group) return tr(state.shot ? '轮到你了' : '轮到你开球')
  if (targetsOf(state, seat).includes(EIGHT)) return tr('打进黑八就赢了')
  return tr(group === 'full' ? '轮到你了 · 全色球' : '轮到你了 · 花色球')
}
