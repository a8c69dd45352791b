import type { ImMessage } from '../../models/im'

/** The oldest first. What is on its way stands last, whatever comes meanwhile. */
function compare(one: ImMessage, other: ImMessage): number {
  const [isOneSending, isOtherSending] = [one.status === 'sending', other.status === 'sending']
  if (isOneSending !== isOtherSending) return isOneSending ? 1 : -1
  return one.place - other.place || one.time - other.time
}

/** One more message at the end: what happens most has to cost nothing in a long chat. */
function isNextWord(known: readonly ImMessage[], [next, ...others]: readonly ImMessage[]): boolean {
  const last = known.at(-1)
  if (!next || !last || others.length > 0 || compare(last, next) > 0) return false
  return !known.some(({ id }) => id === next.id)
}

/** Every list of messages is made here: each message stands once, as it is now, and in its place. */
export function mergeMessages(
  known: readonly ImMessage[],
  arriving: readonly ImMessage[],
  reader: number,
): readonly ImMessage[] {
  if (isNextWord(known, arriving)) return [...known, ...arriving]
  const all = new Map(known.map((message) => [message.id, message]))
  let isNews = false
  for (const message of arriving) {
    const before = all.get(message.id)
    const newest = message.over(before, reader)
    if (newest === before || newest.equals(before)) continue
    all.set(message.id, newest)
    isNews = true
  }
  return isNews ? [...all.values()].sort(compare) : known
}
