/*
 * Opens a dialog with one large prize or, for a box, a scrolling row of what can be inside. `by`
 * chooses the heading: a prize of chance has none, the others say through `heading` what must be
 * reached. The dialog is opened as not dismissible and therefore brings its own close button.
 */
import './prize.css'
import { tr, trCount } from '../../core/translations'
import type { LTPrisesModel } from '../../models/luckyTree'
import { ImageButton } from '../../ui/AppButton'
import { showDialog } from '../../ui/layers/open'
import { PrizeCell } from './PrizeCell'

/** Shows a prize that can be won: by chance, by luck, or by the number of draws this week. */
export const showLuckTreePrizePreview = (prize: LTPrisesModel, by: 'chance' | 'luck' | 'week') =>
  showDialog(
    'luck_tree_dialog',
    ({ close }) => (
      <div class="flex flex-col items-center gap-20">
        <section class="prize-card">
          {by !== 'chance' && <p class="mb-16 px-8 text-center text-14">{heading(prize, by)}</p>}
          {prize.isBox ? (
            <div class="scroll-row -mx-20 flex gap-12 px-20">
              {prize.blindBoxPrize.map((inside) => (
                <PrizeCell key={inside.id} prize={inside} class="shrink-0" />
              ))}
            </div>
          ) : (
            <PrizeCell prize={prize} isLarge class="mx-auto" />
          )}
        </section>
        <RoundCloseButton onTap={() => close()} />
      </div>
    ),
    { isDismissible: false },
  )

/**
 * `luckValue` is the threshold in both cases: 100 means a luck of 100 for 'luck', but 100 draws
 * for 'week'.
 */
function heading({ luckValue, name, isBox }: LTPrisesModel, by: 'luck' | 'week') {
  const reached =
    by === 'luck'
      ? tr('幸运值达到 #，可自动获得 ').replace('#', String(luckValue))
      : trCount('本周抽奖达到 # 次，可自动获得 ', luckValue)
  // The name is added after the number has been filled in, so a '#' in it stays untouched.
  const words = reached + name
  return isBox ? words + tr('，有概率开出以下物品') : words
}

export const RoundCloseButton = ({ onTap }: { onTap: () => void }) => (
  <ImageButton
    class="size-44"
    imageSize={36}
    source="assets/images/room/luck_tree/close.png"
    label={tr('关闭')}
    onTap={onTap}
  />
)
