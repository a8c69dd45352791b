import type { Reactive } from '../core/reactive'
import { limitTyped } from './typed'
import { useTyping } from './useTyping'

interface Props {
  value: Reactive<string>
  placeholder: string
  /** The longest text, as `lengthOf` counts. */
  most: number
  lengthOf?: (text: string) => number
  /** Enter ends the writing in place of a new line. */
  isOneParagraph?: boolean
  /** The box. Without a height of its own it has room for six lines. */
  class?: string
}

/** Several lines of text in a box, and how much of the room is taken. */
export function TextArea({
  value,
  placeholder,
  most,
  lengthOf = (text) => text.length,
  isOneParagraph,
  class: look = 'rounded-20 bg-field p-16 text-16',
}: Props) {
  const typing = useTyping<HTMLTextAreaElement>({ value, shape: (typed) => limitTyped(typed, most, lengthOf) })
  return (
    <label class={`flex flex-col gap-4 ${look}`}>
      <textarea
        {...typing}
        rows={6}
        class="scroll-area min-h-0 flex-1 resize-none bg-transparent outline-none placeholder:text-muted"
        placeholder={placeholder}
        aria-label={placeholder}
        enterkeyhint={isOneParagraph ? 'done' : undefined}
        onKeyDown={(event) => {
          if (!isOneParagraph || event.key !== 'Enter' || event.isComposing) return
          event.preventDefault()
          event.currentTarget.blur()
        }}
      />
      <span class="self-end font-number text-12 text-muted">
        {Math.floor(lengthOf(value.value))}/{most}
      </span>
    </label>
  )
}
