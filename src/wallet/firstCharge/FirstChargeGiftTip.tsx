import { useEffect, useRef } from 'preact/hooks'
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'

const PAUSE_MS = 3000
const STEPS = 36

/** Three swings that die away. */
const swings = Array.from({ length: STEPS + 1 }, (_, at) => {
  const part = at / STEPS
  return { transform: `translateX(${(Math.sin(6 * Math.PI * part) * 10 * (1 - part)).toFixed(2)}px)` }
})

/** Takes the place of the top-up button while there is an offer for a first top-up. It swings now and then. */
export const FirstChargeGiftTip = ({ onTap }: { onTap: () => unknown }) => {
  const tag = useRef<HTMLSpanElement>(null)
  useEffect(() => {
    const swing = () => tag.current?.animate(swings, { duration: 450, easing: 'cubic-bezier(0.42, 0, 1, 1)' })
    swing()
    const timer = setInterval(swing, PAUSE_MS)
    return () => clearInterval(timer)
  }, [])
  return (
    <AppButton class="h-40 px-4" onTap={onTap}>
      <span
        ref={tag}
        class="h-24 rounded-12 bg-linear-to-r from-[#ff9b3d] to-[#ff3f6b] px-10 text-12 leading-24 font-semibold text-white"
      >
        {tr('首充特惠')}
      </span>
    </AppButton>
  )
}
