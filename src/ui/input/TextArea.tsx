import type { Reactive } from '../../core/reactive'
import { limitTyped } from './typed'
import { useGrowing } from './useGrowing'
import { useTyping } from './useTyping'

interface Limited {
  value: Reactive<string>
  /** The longest text, as `lengthOf` counts. */
  most: number
  lengthOf?: (text: string) => number
}

interface BareProps extends Limited {
  placeholder?: string
  /** What is written here, where no placeholder says so. */
  label?: string
  autoFocus?: boolean
  /** Takes the place of a new line. */
  onEnter?: (box: HTMLTextAreaElement) => void
  /** Something was written that found no room. */
  onTooLong?: () => void
  /** Becomes as high as its text; the page around it scrolls. */
  isGrowing?: boolean
  class?: string
}

/** Several lines of text that end at a limit. */
export function BareTextArea({
  value,
  most,
  lengthOf = byLetters,
  placeholder,
  label = placeholder,
  autoFocus,
  onEnter,
  onTooLong,
  isGrowing = false,
  class: look,
}: BareProps) {
  const shape = (typed: Parameters<typeof limitTyped>[0]) => {
    const kept = limitTyped(typed, most, lengthOf)
    if (kept.text !== typed.text) onTooLong?.()
    return kept
  }
  const typing = useTyping<HTMLTextAreaElement>({ value, shape, autoFocus })
  useGrowing(typing.ref, typing.value, isGrowing)
  return (
    <textarea
      {...typing}
      rows={6}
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

/** How much of the room a text takes. */
export const TextCount = ({ value, most, lengthOf = byLetters }: Limited) => (
  <span class="self-end font-number text-12 text-muted">
    {Math.floor(lengthOf(value.value))}/{most}
  </span>
)

const byLetters = (text: string) => text.length

interface Props extends Limited {
  placeholder: string
  /** Enter ends the writing in place of a new line. */
  isOneParagraph?: boolean
  isGrowing?: boolean
  /** The box. Without a height of its own it has room for six lines. */
  class?: string
}

/** Several lines of text in a box, and how much of the room is taken. */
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
      class="min-h-0 flex-1 placeholder:text-muted"
    />
    <TextCount {...limited} />
  </label>
)
