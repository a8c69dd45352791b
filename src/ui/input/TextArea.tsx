import type { Reactive } from '../../core/reactive'
import { limitTyped } from './typed'
import { useAutoHeight } from './useAutoHeight'
import { useTyping } from './useTyping'

/** Several lines of text in a box, with its length and limit below. */
export const TextArea = ({
  placeholder,
  isOneParagraph,
  class: look = 'rounded-20 bg-field p-16 text-16',
  ...limited
}: Props) => (
  <label class={`flex flex-col gap-4 ${look}`}>
    <BareTextArea
      {...limited}
      placeholder={placeholder}
      onEnter={isOneParagraph ? (box) => box.blur() : undefined}
      class="min-h-0 flex-auto placeholder:text-muted"
    />
    <TextCount {...limited} />
  </label>
)

interface Limited {
  value: Reactive<string>
  /** The longest text, as `lengthOf` counts. */
  maxLength: number
  lengthOf?: (text: string) => number
}

interface BareProps extends Limited {
  placeholder?: string
  /** What is written here, where no placeholder says so. */
  label?: string
  autoFocus?: boolean
  /** Takes the place of a new line. */
  onEnter?: (box: HTMLTextAreaElement) => void
  /** Something was typed beyond `maxLength`, and has been cut. */
  onTooLong?: () => void
  /** Becomes as high as its text; the page around it scrolls. */
  isGrowing?: boolean
  class?: string
}

/** Several lines of text with a limit, without the box and the count of `TextArea`. */
export function BareTextArea({
  value,
  maxLength,
  lengthOf = byCharacters,
  placeholder,
  label = placeholder,
  autoFocus,
  onEnter,
  onTooLong,
  isGrowing = false,
  class: look,
}: BareProps) {
  const shape = (typed: Parameters<typeof limitTyped>[0]) => {
    const kept = limitTyped(typed, maxLength, lengthOf)
    if (kept.text !== typed.text) onTooLong?.()
    return kept
  }
  const typing = useTyping<HTMLTextAreaElement>({ value, shape, autoFocus })
  useAutoHeight(typing.ref, typing.value, isGrowing)
  return (
    <textarea
      {...typing}
      rows={isGrowing ? 1 : 6}
      class={`scroll-area resize-none bg-transparent outline-none ${isGrowing ? 'field-sizing-content' : ''} ${look}`}
      placeholder={placeholder}
      aria-label={label}
      enterkeyhint={onEnter ? 'done' : undefined}
      onKeyDown={(event) => {
        if (!onEnter || event.key !== 'Enter' || event.isComposing) return
        event.preventDefault()
        onEnter(event.currentTarget)
      }}
    />
  )
}

/** How long the text is, beside how long it may be. */
export const TextCount = ({ value, maxLength, lengthOf = byCharacters }: Limited) => (
  <span class="self-end font-number text-12 text-muted">
    {Math.floor(lengthOf(value.value))}/{maxLength}
  </span>
)

const byCharacters = (text: string) => text.length

interface Props extends Limited {
  placeholder: string
  /** Enter ends the writing in place of a new line. */
  isOneParagraph?: boolean
  isGrowing?: boolean
  /** Of the box. Without a height of its own it is six lines high. */
  class?: string
}
