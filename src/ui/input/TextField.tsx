import type { InputHTMLAttributes } from 'preact'
import type { Reactive } from '../../core/reactive'
import { textDisplayLength } from '../../models/textDisplayLength'
import { limitTyped, shapeTyped } from './typed'
import { useTyping } from './useTyping'

interface Props {
  value: Reactive<string>
  /** Gives the text as the field may hold it: digits only, or cut to a length. */
  shape?: (text: string) => string
  /** The longest text, in display units. */
  limit?: number
  placeholder?: string
  class?: string
  inputMode?: InputHTMLAttributes['inputMode']
  autocomplete?: InputHTMLAttributes['autocomplete']
  label?: string
  autoFocus?: boolean
  /** Called at each change, with whether it was made at the end of the text. */
  onTyped?: (text: string, isAtEnd: boolean) => void
  onEnter?: () => void
}

/** One line of text. A limit never cuts what an input method is still composing, and the caret keeps its place. */
export function TextField({
  value,
  shape = (text) => text,
  limit,
  autoFocus,
  onTyped,
  onEnter,
  label,
  class: look = '',
  ...rest
}: Props) {
  const typing = useTyping<HTMLInputElement>({
    value,
    shape: (typed) => (limit ? limitTyped(typed, limit, textDisplayLength) : shapeTyped(typed, shape)),
    autoFocus,
    isKept: rest.inputMode !== undefined, // a number or a code
    onTyped,
  })
  return (
    <input
      {...rest}
      {...typing}
      class={`min-w-0 bg-transparent outline-none ${look}`}
      aria-label={label ?? rest.placeholder}
      onKeyDown={(event) => {
        if (event.key === 'Enter' && !event.isComposing) onEnter?.()
      }}
    />
  )
}
