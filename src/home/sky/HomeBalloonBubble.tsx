/*
 * Draws one balloon as a button, placed by the numbers in `balloon`, with its flame and, where
 * asked for, the pointing hand. The first layout effect creates the animations when
 * `runWhenVisible` calls back, and the second passes a change of `isLeaving` on to them. The
 * button itself goes when the field drops the balloon from its list, and the cleanup then ends
 * what still runs.
 */
import { useLayoutEffect, useRef } from 'preact/hooks'
import { tr } from '../../core/translations'
import { AppImage } from '../../ui/picture/AppImage'
import { runWhenVisible } from '../../ui/runWhenVisible'
import { GuideHand } from '../guides/GuideHand'
import { BalloonAnimations } from './BalloonAnimations'
import type { FieldBalloon } from './BalloonField'

/**
 * A balloon of scale 0.5 is 82 * 0.5 = 41 wide, which gives `calc(41.00 * var(--scale))`: a new
 * `--scale` resizes it without a render.
 */
const units = (length: number) => `calc(${length.toFixed(2)} * var(--scale))`

interface Props {
  balloon: FieldBalloon
  isPointedAt: boolean
  onTap: () => void
}

/** One balloon in the sky, moved by `BalloonAnimations`. */
export function HomeBalloonBubble({ balloon, isPointedAt, onTap }: Props) {
  const box = useRef<HTMLButtonElement>(null)
  const { x, y, width, height, opacity, image, isLeaving } = balloon
  const animations = useRef<BalloonAnimations | null>(null)
  useLayoutEffect(() => {
    const stopWaiting = runWhenVisible(box.current!, () => {
      animations.current = new BalloonAnimations(box.current!, balloon)
    })
    // A balloon may go before the callback has run: the wait is then called off, and `?.` finds no
    // animations to end.
    return () => {
      stopWaiting()
      animations.current?.end()
    }
  }, [])
  useLayoutEffect(() => {
    if (isLeaving) animations.current?.leave()
  }, [isLeaving])
  return (
    <button
      ref={box}
      type="button"
      class="sky-balloon absolute"
      data-leaving={isLeaving}
      style={{
        left: units(x),
        top: `calc(40px + ${y.toFixed(2)} * var(--down))`,
        width: units(width),
        height: units(height),
        opacity,
      }}
      aria-label={tr('热气球')}
      // Only for keys. Taps are heard by `Sky`: where balloons overlap, the one on top is not the one that is meant.
      onClick={({ detail }) => detail === 0 && onTap()}
    >
      <AppImage class="absolute inset-0 size-full" source={image} fit="contain" />
      <AppImage
        class="balloon-fire absolute inset-0 size-full"
        source="assets/images/home/balloon_fire.png"
        fit="contain"
      />
      {isPointedAt && <GuideHand class="is-on-balloon" size={56} />}
    </button>
  )
}
