/*
 * Keeps one date in state and shows it as three wheels, each of which hands its new value, with
 * the other two parts unchanged, to `change`. That function forces the result into the calendar
 * and the limits, stores it and reports it to the parent. `initial` is read at the first render
 * only; a later value of that prop does not move the wheels.
 */
import { useState } from 'preact/hooks'
import { tr } from '../../core/translations'
import { deviceLanguage } from '../../core/translations/language'
import { Wheel } from './Wheel'

interface Props {
  initial: Date
  earliest: Date
  latest: Date
  onChange: (date: Date) => void
}

/**
 * Day 0 is the last day of the month before, hence `month + 1`. Months count from 0: `daysIn(2024,
 * 1)` is 29.
 */
const daysIn = (year: number, month: number) => new Date(year, month + 1, 0).getDate()
/**
 * Both ends are included: `range(1, 28)` has 28 values.
 */
const range = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, at) => from + at)

// Once for all rows: such a format takes a hundred times longer to make than to use.
function makeNames() {
  const language = deviceLanguage()
  return {
    year: new Intl.DateTimeFormat(language, { year: 'numeric' }),
    month: new Intl.DateTimeFormat(language, { month: 'short' }),
    day: new Intl.DateTimeFormat(language, { day: 'numeric' }),
  }
}

/** Year, month and day as three wheels, within limits. Names follow the person's language. */
export function DateWheel({ initial, earliest, latest, onChange }: Props) {
  const [date, setDate] = useState(initial)
  const [names] = useState(makeNames)
  const [year, month, day] = [date.getFullYear(), date.getMonth(), date.getDate()]

  const change = (nextYear: number, nextMonth: number, nextDay: number) => {
    // The day is cut to the new month before the date is made; otherwise 31 January turned to
    // February 2023 would roll over to 3 March instead of stopping at the 28th.
    const next = new Date(nextYear, nextMonth, Math.min(nextDay, daysIn(nextYear, nextMonth)))
    const allowed = next < earliest ? earliest : next > latest ? latest : next
    // A limit may carry a time of day; what is stored and reported is always local midnight.
    const picked = new Date(allowed.getFullYear(), allowed.getMonth(), allowed.getDate())
    setDate(picked)
    onChange(picked)
  }

  return (
    <div class="flex h-300 items-center px-16">
      <Wheel
        label={tr('年份')}
        values={range(earliest.getFullYear(), latest.getFullYear())}
        value={year}
        name={(value) => names.year.format(new Date(value, 0))}
        onChange={(value) => change(value, month, day)}
      />
      <Wheel
        label={tr('月份')}
        values={range(0, 11)}
        value={month}
        name={(value) => names.month.format(new Date(2000, value))}
        onChange={(value) => change(year, value, day)}
      />
      <Wheel
        label={tr('日期')}
        values={range(1, daysIn(year, month))}
        value={day}
        name={(value) => names.day.format(new Date(2000, 0, value))}
        onChange={(value) => change(year, month, value)}
      />
    </div>
  )
}
