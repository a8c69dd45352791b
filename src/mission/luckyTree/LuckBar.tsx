import { useEffect, useRef } from 'preact/hooks'
import { clamp } from '../../core/clamp'
import { tr } from '../../core/translations'
import type { LTPrisesModel } from '../../models/luckyTree'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import { StrokedText } from '../../ui/StrokedText'
import type { LuckyTreeController } from './LuckyTreeController'
import { showLuckTreeGuideDialog } from './showLuckTreeGuideDialog'
import { showLuckTreePrizePreview } from './showLuckTreePrizePreview'

/** A bar with the value of luck, and the prizes that are given at certain values. */
export const LuckBar = ({ game }: { game: LuckyTreeController }) => {
  const tree = game.tree.value
  const { currentLuckValue = 0, totalLuckValue = 1, luckValuePrize = [] } = tree?.luck ?? {}
  const total = Math.max(1, totalLuckValue)
  return (
    <>
      <div class="relative mt-4 flex items-center gap-8 pr-12 pl-16">
        <div class="lucky-tree-luck">
          <Fill ratio={clamp(currentLuckValue / total, 0, 1)} />
          {luckValuePrize.map((prize) => (
            <Marker key={prize.luckValue} prize={prize} at={clamp(prize.luckValue / total, 0, 1)} />
          ))}
        </div>
        <ImageButton
          class="mt-24 size-24"
          imageSize={18}
          source="assets/icons/sayhi_help.png"
          label={tr('玩法规则')}
          onTap={() => tree && showLuckTreeGuideDialog(tree.luck)}
        />
      </div>
      <p class="relative text-center text-11 text-white/80">
        {tr('当前幸运值：')}
        <b class="inline-block min-w-[3ch] text-start font-number text-13 text-[#ffe284]" data-name="luck">
          {tree?.luck.currentLuckValue}
        </b>
      </p>
    </>
  )
}

/** Grows smoothly, and jumps back when luck starts again from zero. */
function Fill({ ratio }: { ratio: number }) {
  const before = useRef(ratio)
  const isGrowing = ratio > before.current
  useEffect(() => void (before.current = ratio))
  return (
    <span class="lucky-tree-fill">
      <span
        style={{ transform: `translateX(${(ratio - 1) * 100}%)`, transitionDuration: isGrowing ? '800ms' : '0s' }}
      />
    </span>
  )
}

const Marker = ({ prize, at }: { prize: LTPrisesModel; at: number }) => (
  <div class={`lucky-tree-marker ${at < 0.05 ? 'is-first' : at > 0.95 ? 'is-last' : ''}`} style={{ '--at': at }}>
    <AppButton onTap={() => showLuckTreePrizePreview(prize, 'luck')}>
      <span class="relative size-32">
        <AppImage source={prize.icon} width={32} height={32} fit="contain" alt={prize.name} />
        <StrokedText class="absolute -right-2 -bottom-2 font-number text-10 font-semibold" text={`×${prize.num}`} />
      </span>
      <span class="lucky-tree-point" />
      <StrokedText class="font-number text-10 font-semibold" text={prize.luckValue} />
    </AppButton>
  </div>
)
