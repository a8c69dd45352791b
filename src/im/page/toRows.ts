import { formatRelativeTime } from '../../core/formatRelativeTime'
import { minuteNow } from '../../core/minuteClock'
import type { ImMessage } from '../../models/im'
import { onServerTimeChange } from '../../platform/serverClock'

/** A message as a list shows it, with the time (`label`) above it or without. */
export interface MessageRow {
  message: ImMessage
  label: string | null
}

/** After a pause like this the time is shown again. */
const PAUSE_MS = 4 * 60_000
/** The label of an older message changes only with the year. */
const SAME_LABEL_AFTER_MS = 7 * 24 * 3_600_000

/** Shows the time after each pause, and never the same twice. Unchanged rows are reused: they are not drawn again. */
export function toRows(messages: readonly ImMessage[], before: readonly MessageRow[] = []): readonly MessageRow[] {
  const now = minuteNow()
  const year = new Date(now).getFullYear()
  if (year !== labels.year) labels = { year, texts: new WeakMap() }
  const older = messages.length - before.length
  const rowOf = (message: ImMessage, at: number) =>
    [before[at], before[at - older]].find((row) => row?.message === message)
  let [lastTime, lastLabel] = [Number.NEGATIVE_INFINITY, '']
  return messages.map((message, at) => {
    const isAfterPause = message.time - lastTime >= PAUSE_MS
    const text = isAfterPause ? timeLabelOf(message, now) : lastLabel
    const label = text === lastLabel ? null : text
    lastTime = message.time
    lastLabel = text
    const row = rowOf(message, at)
    return row?.label === label ? row : { message, label }
  })
}

let labels = { year: 0, texts: new WeakMap<ImMessage, string>() }
onServerTimeChange(() => void (labels.year = 0))

function timeLabelOf(message: ImMessage, now: number): string {
  const known = labels.texts.get(message)
  if (known) return known
  const text = formatRelativeTime(message.time)
  if (now - message.time > SAME_LABEL_AFTER_MS) labels.texts.set(message, text)
  return text
}
