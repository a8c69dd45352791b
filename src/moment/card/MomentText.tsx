import { useLayoutEffect, useRef, useState } from 'preact/hooks'
import { tr } from '../../core/translations'
import type { MomentModel } from '../../models/moment'
import { AppButton } from '../../ui/AppButton'
import { isCut } from '../../ui/isCut'

/** A text with more characters is folded to its first eight lines. */
const MAX_UNFOLDED = 80

/** The text of a card. Once unfolded it stays so, also when the card comes back into view. */
export function MomentText({ moment, unfolded }: { moment: MomentModel; unfolded: Set<number> }) {
  const [isWhole, setIsWhole] = useState(moment.content.length <= MAX_UNFOLDED || unfolded.has(moment.id))
  const [isLong, setIsLong] = useState(false)
  const text = useRef<HTMLParagraphElement>(null)
  useLayoutEffect(() => {
    if (isWhole) return
    const words = text.current!
    const sizes = new ResizeObserver(() => setIsLong(isCut(words)))
    sizes.observe(words)
    return () => sizes.disconnect()
  }, [isWhole])
  const unfold = () => {
    unfolded.add(moment.id)
    setIsWhole(true)
  }
  return (
    <div class="relative w-full text-14 leading-[1.4]">
      <p
        ref={text}
        class={`own-direction wrap-anywhere whitespace-pre-wrap ${isWhole ? '' : 'max-h-[calc(8*1.4em)] overflow-hidden'}`}
      >
        {moment.content}
      </p>
      {!isWhole && isLong && (
        <span class="absolute right-0 bottom-0 bg-linear-to-r from-page/0 to-page to-40% pl-32">
          ...{' '}
          <AppButton class="text-accent" onTap={unfold}>
            {tr('展开')}
          </AppButton>
        </span>
      )}
    </div>
  )
}
