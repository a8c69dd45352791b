import type { Reactive } from '../../core/reactive'
import { TextField } from './TextField'

interface Props {
  code: Reactive<string>
  length: number
  label: string
  /** Runs once the last digit is there. */
  onWhole: () => void
}

// The boxes show no caret: a tap on any of them goes on after the last digit.
const toEnd = ({ target }: Event) =>
  target instanceof HTMLInputElement && target.setSelectionRange(target.value.length, target.value.length)

/** One box for each digit, over a single hidden field. */
export function CodeBoxes({ code, length, label, onWhole }: Props) {
  const shape = (text: string) => text.replace(/\D/g, '').slice(0, length)
  const digits = shape(code.value)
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
        onTyped={(text, isAtEnd) => text.length === length && isAtEnd && onWhole()}
        label={label}
        inputMode="numeric"
        autocomplete="one-time-code"
        class="absolute inset-0 w-full opacity-0"
        onEnter={onWhole}
        autoFocus
      />
    </div>
  )
}
