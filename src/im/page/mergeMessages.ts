import type { ImMessage } from '../../models/im'

/** Adds messages to a sorted list. Each stands there once, in its newest version. Without news, `known` comes back. */
export function mergeMessages(
  known: readonly ImMessage[],
  arriving: readonly ImMessage[],
  reader: number,
): readonly ImMessage[] {
  if (isOneForTheEnd(known, arriving)) return [...known, ...arriving]
  const all = new Map(known.map((message) => [message.id, message]))
  let isChanged = false
  for (const message of arriving) {
    const before = all.get(message.id)
    const newest = message.mergedWith(before, reader)
    if (newest === before || newest.equals(before)) continue
    all.set(message.id, newest)
    isChanged = true
  }
  return isChanged ? [...all.values()].sort(compare) : known
}

/** The oldest first. Messages that are being sent stand last, whatever arrives meanwhile. */
function compare(one: ImMessage, other: ImMessage): number {
  const [isOneSending, isOtherSending] = [one.status === 'sending', other.status === 'sending']
  if (isOneSending !== isOtherSending) return isOneSending ? 1 : -1
  return one.place - other.place || one.time - other.time
}

/** Whether there is just one new message, for the end: the commonest case, which skips the merge of a long chat. */
function isOneForTheEnd(known: readonly ImMessage[], [next, ...others]: readonly ImMessage[]): boolean {
  const last = known.at(-1)
  if (!next || !last || others.length > 0 || compare(last, next) > 0) return false
  return !known.some(({ id }) => id === next.id)
}
