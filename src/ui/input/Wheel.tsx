import './wheel.css'
import { useEffect, useId, useLayoutEffect, useRef } from 'preact/hooks'

const RESTED_MS = 120

/** How many values each key turns it by. */
const STEPS: Readonly<Record<string, number>> = { ArrowUp: -1, ArrowDown: 1, PageUp: -10, PageDown: 10 }

interface Props {
  /** What is chosen here, for a screen reader. */
  label: string
  values: readonly number[]
  value: number
  name: (value: number) => string
  onChange: (value: number) => void
}

/** A column of values to choose one from: it scrolls under the finger and stops on a value. */
export function Wheel({ label, values, value, name, onChange }: Props) {
  const column = useRef<HTMLDivElement>(null)
  const timer = useRef<ReturnType<typeof setTimeout> | undefined>(undefined)
  const at = values.indexOf(value)

  /** It grows with the letters. */
  const rowHeight = () => (column.current!.firstElementChild as HTMLElement).offsetHeight
  useLayoutEffect(() => {
    const top = at * rowHeight()
    if (Math.abs(column.current!.scrollTop - top) > 1) column.current!.scrollTop = top
  }, [at])
  useEffect(() => () => clearTimeout(timer.current), [])

  const rest = () => {
    clearTimeout(timer.current)
    timer.current = setTimeout(() => {
      const picked = values[Math.round(column.current!.scrollTop / rowHeight())]
      if (picked !== undefined && picked !== value) onChange(picked)
    }, RESTED_MS)
  }

  const turn = (event: KeyboardEvent) => {
    const step = STEPS[event.key]
    if (!step) return
    event.preventDefault()
    const next = values[Math.max(0, Math.min(at + step, values.length - 1))]!
    if (next !== value) onChange(next)
  }

  // One stop for the tab key. What could take the focus inside would be scrolled to, and the wheel turned by that.
  const id = useId()
  return (
    <div
      ref={column}
      class="wheel"
      role="listbox"
      aria-label={label}
      aria-activedescendant={`${id}-${value}`}
      tabIndex={0}
      onScroll={rest}
      onKeyDown={turn}
    >
      {values.map((one) => (
        <div
          key={one}
          id={`${id}-${one}`}
          role="option"
          tabIndex={-1}
          aria-selected={one === value}
          onClick={() => onChange(one)}
        >
          {name(one)}
        </div>
      ))}
    </div>
  )
}
