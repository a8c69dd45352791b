import type { ComponentChildren } from 'preact'
import { useEffect, useLayoutEffect, useRef, useState } from 'preact/hooks'
import { onChange } from '../core/onChange'
import { tr } from '../core/translations'
import { tidyText } from '../models/tidyText'
import { AppButton } from './AppButton'
import { isTextCut } from './isTextCut'
import { RowLink } from './list/OpenRow'
import { unfoldedTexts } from './unfoldedTexts'

/** What somebody has written among others: a moment, a comment, a message. */
export function WrittenText({ text: written, ...look }: Props) {
  const text = tidyText(written)
  const isShort = text.length <= look.lines * LEAST_PER_LINE && text.split('\n').length <= look.lines
  if (!isShort) return <LongText {...look} text={text} />
  return (
    <p class={`${LOOK} ${look.class ?? ''}`}>
      {look.children}
      {look.isLink ? <RowLink>{text}</RowLink> : text}
    </p>
  )
}

/** On the narrowest phone, a line holds so many characters: only longer texts have to be measured. */
const LEAST_PER_LINE = 10
const LOOK = 'own-direction leading-[1.4] wrap-anywhere whitespace-pre-wrap'

interface Props {
  text: string
  /** So many show until somebody taps for the rest: nobody fills the screens of others. */
  lines: number
  /** It opens the row that it stands in. */
  isLink?: boolean
  class?: string
  unfoldClass?: string
  /** Stands before the text. */
  children?: ComponentChildren
}

function LongText({ text, lines, isLink, class: look = '', unfoldClass = 'text-accent', children }: Props) {
  const [unfolded] = useState(unfoldedTexts)
  const [isWhole, setIsWhole] = useState(unfolded.peek().has(text))
  const [isLong, setIsLong] = useState(false)
  const words = useRef<HTMLParagraphElement>(null)
  useEffect(() => onChange(unfolded, ({ size }) => size === 0 && setIsWhole(false)), [unfolded])
  useLayoutEffect(() => {
    if (isWhole) return
    const paragraph = words.current!
    const sizes = new ResizeObserver(() => setIsLong(isTextCut(paragraph)))
    sizes.observe(paragraph)
    return () => sizes.disconnect()
  }, [isWhole])
  const unfold = () => {
    unfolded.value = new Set(unfolded.peek()).add(text)
    setIsWhole(true)
  }
  const isFolded = isLong && !isWhole
  return (
    <div class={`relative ${isFolded ? 'min-w-[8em]' : ''} ${look}`}>
      <p
        ref={words}
        class={`${LOOK} ${isFolded ? 'makes-way-below' : ''}`}
        style={isWhole ? undefined : { maxHeight: `${lines}lh`, overflow: 'hidden' }}
      >
        {children}
        {isLink ? <RowLink>{text}</RowLink> : text}
      </p>
      {isFolded && (
        <AppButton class={`absolute right-0 bottom-0 leading-[1.4] whitespace-nowrap ${unfoldClass}`} onTap={unfold}>
          {tr('展开')}
        </AppButton>
      )}
    </div>
  )
}
