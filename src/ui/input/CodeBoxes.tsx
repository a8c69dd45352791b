import { useRef } from 'preact/hooks'
import type { Reactive } from '../../core/reactive'
import { TextField } from './TextField'
import { shapeCode } from './typed'

interface Props {
  code: Reactive<string>
  length: number
  label: string
  /** Called once the last digit is typed. Until its promise settles, the digits cannot be changed. */
  onComplete: () => unknown
}

// The boxes show no caret: a tap on any of them goes on after the last digit.
const toEnd = ({ target }: Event) =>
  target instanceof HTMLInputElement && target.setSelectionRange(target.value.length, target.value.length)

/** The field for a verification code: one box for each digit, over a single hidden text field. */
export function CodeBoxes({ code, length, label, onComplete }: Props) {
  const isSent = useRef(false)
  const shape = (text: string) => (isSent.current ? code.peek() : shapeCode(text, length, code.peek()))
  const send = async () => {
    if (isSent.current) return
    isSent.current = true
    try {
      await onComplete()
    } finally {
      isSent.current = false
    }
  }
  const digits = shapeCode(code.value, length, '')
  return (
    <div class="relative" onClick={toEnd} onFocusCapture={toEnd}>
      <div class="flex justify-between gap-8" aria-hidden="true">
        {Array.from({ length }, (_, at) => (
          <span
            key={at}
            class={`grid h-48 max-w-44 flex-1 place-items-center border-b-2 font-number text-20 font-semibold ${at === digits.length ? 'border-accent' : 'border-white/10'}`}
          >
            {digits[at]}
          </span>
        ))}
      </div>
      <TextField
        value={code}
        shape={shape}
        onTyped={(text, isAtEnd) => text.length === length && isAtEnd && send()}
        label={label}
        inputMode="numeric"
        autocomplete="one-time-code"
        class="absolute inset-0 w-full opacity-0"
        onEnter={send}
        autoFocus
      />
    </div>
  )
}
