/*
 * Shows the rules of luck in a dialog, one paragraph for each text from `buildRules`: where luck
 * starts over, the luck prizes in their given order, then the week's gift.
 */
import './prize.css'
import { tr, trCount } from '../../core/translations'
import type { LTPrizesConfgModel } from '../../models/luckyTree'
import { showDialog } from '../../ui/layers/open'

/** How luck grows, in a bubble over the button that asked for it. */
export const showLuckTreeGuideDialog = (luck: LTPrizesConfgModel) =>
  showDialog(
    'luck_tree_guide_dialog',
    () => (
      <div class="luck-guide">
        {buildRules(luck).map((line) => (
          <p key={line}>{line}</p>
        ))}
      </div>
    ),
    { barrierOpacity: 0 },
  )

export function buildRules({ totalLuckValue, luckValuePrize, curDrawPrize }: LTPrizesConfgModel): string[] {
  // With 2, '金苹果' becomes '金苹果 *2', while '玫瑰 *3' stays as it is.
  const count = (name: string, num: number) => (num > 0 && !name.includes('*') ? `${name} *${num}` : name)
  // Names are inserted by functions, because `replace` would interpret sequences such as `$&` in a
  // plain string.
  return [
    tr('幸运值一直累计，每次累计至#后重新开始累计。').replace('#', String(totalLuckValue)),
    ...luckValuePrize.map(({ luckValue, name, num }) =>
      tr('幸运值达到#时，额外赠送@；')
        .replace('#', String(luckValue))
        .replace('@', () => count(name, num)),
    ),
    trCount('每周参与幸运树抽奖#次，额外赠送@（不占用抽奖次数）。', curDrawPrize.drawNum).replace(
      '@',
      () => curDrawPrize.name,
    ),
  ]
}
