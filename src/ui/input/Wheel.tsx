import './wheel.css'
import { useEffect, useLayoutEffect, useRef } from 'preact/hooks'

const ROW = 40
const RESTED_MS = 120

interface Props {
  values: readonly number[]
  value: number
  name: (value: number) => string
  onChange: (value: number) => void
}

/** A column that turns under the finger and rests on one value. */
export function Wheel({ values, value, name, onChange }: Props) {
  const column = useRef<HTMLDivElement>(null)
  const timer = useRef<ReturnType<typeof setTimeout> | undefined>(undefined)
  const at = values.indexOf(value)

  useLayoutEffect(() => {
    const top = at * ROW
    if (Math.abs(column.current!.scrollTop - top) > 1) column.current!.scrollTop = top
  }, [at])
  useEffect(() => () => clearTimeout(timer.current), [])

  const rest = () => {
    clearTimeout(timer.current)
    timer.current = setTimeout(() => {
      const picked = values[Math.round(column.current!.scrollTop / ROW)]
      if (picked !== undefined && picked !== value) onChange(picked)
    }, RESTED_MS)
  }

  return (
    <div ref={column} class="wheel" onScroll={rest} role="listbox" tabIndex={0}>
      {values.map((one) => (
        <button type="button" key={one} role="option" aria-selected={one === value} onClick={() => onChange(one)}>
          {name(one)}
        </button>
      ))}
    </div>
  )
}
