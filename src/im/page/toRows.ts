import { formatRelativeTime } from '../../core/formatRelativeTime'
import type { ImMessage } from '../../models/im'

/** A message as a list shows it: `label` says when, above it. */
export interface MessageRow {
  message: ImMessage
  label: string | null
}

const SILENCE_MS = 4 * 60_000

/** Says the time where a while has passed, and never the same twice. Rows that stay as they were are the old ones. */
export function toRows(messages: readonly ImMessage[], before: readonly MessageRow[] = []): readonly MessageRow[] {
  const known = new Map(before.map((row) => [row.message, row]))
  let [lastTime, lastLabel] = [Number.NEGATIVE_INFINITY, '']
  return messages.map((message) => {
    const isLate = message.time - lastTime >= SILENCE_MS
    const text = isLate ? formatRelativeTime(message.time) : lastLabel
    const label = text === lastLabel ? null : text
    lastTime = message.time
    lastLabel = text
    const row = known.get(message)
    return row?.label === label ? row : { message, label }
  })
}
