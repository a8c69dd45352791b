import { formatRelativeTime } from '../../core/formatRelativeTime'
import type { ImMessage } from '../../models/im'

/** A message as a list shows it: `label` says when, above it. */
export interface MessageRow {
  message: ImMessage
  label: string | null
}

const SILENCE_MS = 4 * 60_000
/** What is older will read the same tomorrow. */
const SETTLED_MS = 7 * 24 * 3_600_000

/** Says the time where a while has passed, and never the same twice. Rows that stay as they were are the old ones. */
export function toRows(messages: readonly ImMessage[], before: readonly MessageRow[] = []): readonly MessageRow[] {
  const older = messages.length - before.length
  const rowOf = (message: ImMessage, at: number) =>
    [before[at], before[at - older]].find((row) => row?.message === message)
  let [lastTime, lastLabel] = [Number.NEGATIVE_INFINITY, '']
  return messages.map((message, at) => {
    const isLate = message.time - lastTime >= SILENCE_MS
    const text = isLate ? timeOf(message) : lastLabel
    const label = text === lastLabel ? null : text
    lastTime = message.time
    lastLabel = text
    const row = rowOf(message, at)
    return row?.label === label ? row : { message, label }
  })
}

const dates = new WeakMap<ImMessage, string>()

function timeOf(message: ImMessage): string {
  const known = dates.get(message)
  if (known) return known
  const text = formatRelativeTime(message.time)
  if (Date.now() - message.time > SETTLED_MS) dates.set(message, text)
  return text
}
