import { useLayoutEffect, useRef } from 'preact/hooks'
import type { Reactive } from '../../core/reactive'
import { limitTyped } from './typed'
import { useTyping } from './useTyping'

interface Limited {
  value: Reactive<string>
  /** The longest text, as `lengthOf` counts. */
  most: number
  lengthOf?: (text: string) => number
}

interface BareProps extends Limited {
  placeholder?: string
  autoFocus?: boolean
  /** Takes the place of a new line. */
  onEnter?: (box: HTMLTextAreaElement) => void
  /** Something was written that found no room. */
  onTooLong?: () => void
  class?: string
}

/** Several lines of text that end at a limit. */
export function BareTextArea({
  value,
  most,
  lengthOf = byLetters,
  placeholder,
  autoFocus,
  onEnter,
  onTooLong,
  class: look,
}: BareProps) {
  const shape = (typed: Parameters<typeof limitTyped>[0]) => {
    const kept = limitTyped(typed, most, lengthOf)
    if (kept.text !== typed.text) onTooLong?.()
    return kept
  }
  const typing = useTyping<HTMLTextAreaElement>({ value, shape, autoFocus })
  return (
    <textarea
      {...typing}
      rows={6}
      class={`scroll-area resize-none bg-transparent outline-none ${look}`}
      placeholder={placeholder}
      aria-label={placeholder}
      enterkeyhint={onEnter ? 'done' : undefined}
      onKeyDown={(event) => {
        if (!onEnter || event.key !== 'Enter' || event.isComposing) return
        event.preventDefault()
        onEnter(event.currentTarget)
      }}
    />
  )
}

/** How much of the room a text takes. */
export const TextCount = ({ value, most, lengthOf = byLetters }: Limited) => (
  <span class="self-end font-number text-12 text-muted">
    {Math.floor(lengthOf(value.value))}/{most}
  </span>
)

const byLetters = (text: string) => text.length

/** Lies unseen behind a text field and gives it its height: not every browser lets a field follow its text. */
function SameText({ value }: { value: Reactive<string> }) {
  const end = useRef<HTMLSpanElement>(null)
  const text = value.value
  // The browser keeps the cursor in view only within the height that the field had before.
  useLayoutEffect(() => {
    const field = end.current!.closest('label')!.control as HTMLTextAreaElement
    if (document.activeElement === field && field.selectionEnd === field.value.length)
      end.current!.scrollIntoView({ block: 'nearest' })
  }, [text])
  return (
    <span class="invisible wrap-anywhere whitespace-pre-wrap [grid-area:1/1]" aria-hidden="true">
      {text}
      <span ref={end} class="scroll-my-40">
        {'\u200b'}
      </span>
    </span>
  )
}

interface Props extends Limited {
  placeholder: string
  /** Enter ends the writing in place of a new line. */
  isOneParagraph?: boolean
  /** Becomes as high as its text; the page around it scrolls. */
  isGrowing?: boolean
  /** The box. Without a height of its own it has room for six lines. */
  class?: string
}

/** Several lines of text in a box, and how much of the room is taken. */
export const TextArea = ({
  placeholder,
  isOneParagraph,
  isGrowing,
  class: look = 'rounded-20 bg-field p-16 text-16',
  ...limited
}: Props) => (
  <label class={`flex flex-col gap-4 ${look}`}>
    <span class="grid min-h-0 flex-1">
      <BareTextArea
        {...limited}
        placeholder={placeholder}
        onEnter={isOneParagraph ? (box) => box.blur() : undefined}
        class="[grid-area:1/1] placeholder:text-muted"
      />
      {isGrowing && <SameText value={limited.value} />}
    </span>
    <TextCount {...limited} />
  </label>
)
