import emoji from '../../ui/input/bar/emoji.json' with { type: 'json' }
import pairs from './combination_emoji.txt?raw'

const codesOf = (one: string) => [...one].map((sign) => sign.codePointAt(0)!.toString(16))

/** "263a-fe0f" for ☺️, as the list of pairs writes it. */
export const emojiCodeKey = (one: string) => codesOf(one).join('-')
/** "u263a-ufe0f", as the server reads it. */
export const emojiMergeKey = (one: string) =>
  codesOf(one)
    .map((code) => `u${code}`)
    .join('-')

/**
 * Each line names an emoji that can be cooked, and behind a colon those that do not go with it. Where one has two lines,
 * the first counts.
 */
export function readPairs(text: string): ReadonlyMap<string, ReadonlySet<string>> {
  const all = new Map<string, ReadonlySet<string>>()
  for (const line of text.split('\n').map((one) => one.trim())) {
    const end = line.indexOf(':')
    const key = line.slice(0, Math.max(0, end)).trim()
    if (!key || all.has(key)) continue
    const items = line.slice(end + 1).split(',')
    all.set(key, new Set(items.map((item) => item.trim()).filter(Boolean)))
  }
  return all
}

const known = readPairs(pairs)

/** What the kitchen offers, in the order of the chat's emoji. */
export const ingredients: readonly string[] = emoji
  .flatMap((group) => group.split(' '))
  .filter((one) => known.has(emojiCodeKey(one)))

/** Whether `second` can't be cooked with `first`. */
export const isForbiddenPair = (first: string | null, second: string | null) =>
  first !== null && second !== null && (known.get(emojiCodeKey(first))?.has(emojiCodeKey(second)) ?? false)
