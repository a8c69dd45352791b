/*
 * Holds `readJson` and `writeJson` to two promises: no text is ever taken for a long number, and
 * broken or huge input behaves as with `JSON.parse`. Chosen texts make the round trip first, then
 * random ones are compared with `JSON.parse`, failures included. The last test bounds the
 * processor time.
 */
import { expect, test } from 'vitest'
import { seededRandom } from '../../cloud/seededRandom'
import { readJson, writeJson } from './json'

const LONG = 1461227817776713818n

test.each(['\u0000nx', '\u0000n5', '\u0000', '\u0000\u0000n5', 'x"\u0000n5', `${LONG}`, `"\\u0000n${LONG}"`])(
  'what people write stays a text beside a long number: %j',
  (words) => {
    // The words stand as value, key and list item at once. The bigint beside them makes
    // `writeJson` run its replacement over the whole text.
    const record = { title: words, [words]: [words], game: LONG }
    expect(readJson(writeJson(record))).toEqual(record)
    // Others may write the same letters in another form.
    const escaped = JSON.stringify(words).replaceAll('n', '\\u006e')
    expect(readJson(`[${LONG}, ${escaped}]`)).toEqual([LONG, words])
  },
)

/** What a random person could send, and now and then a text that is none. */
function randomTexts(count: number) {
  const random = seededRandom('json')
  const pick = <T>(of: readonly T[]) => of[Math.floor(random() * of.length)]!
  const letters = ['\u0000', 'n', '5', '"', '\\', ':', ' ', '玫', '\n', '1461227817776713818', '__proto__']
  const words = () => Array.from({ length: random() * 6 }, () => pick(letters)).join('')
  const value = (depth: number): unknown => {
    const kinds = [words, () => pick([0, -0, 1e21, 0.146122781777671, -12, null, true, 9007199254740991])]
    if (depth > 0) kinds.push(() => Array.from({ length: random() * 4 }, () => value(depth - 1)) as never)
    if (depth > 0) kinds.push(() => Object.fromEntries([1, 2].map(() => [words(), value(depth - 1)])) as never)
    return pick(kinds)()
  }
  return Array.from({ length: count }, () => {
    const text = JSON.stringify(value(4), null, pick([0, 1]))
    const at = Math.floor(random() * text.length)
    const harm = pick(['', '', '', pick(['"', '\\', ':', '-', '.', '0', ' ', `${LONG}`])])
    return text.slice(0, at) + harm + text.slice(at)
  })
}

/** Whole numbers that a double can't hold are apart: as the same doubles they have to be equal. */
const asNumbers = (value: unknown): unknown =>
  typeof value === 'bigint'
    ? Number(value)
    : Array.isArray(value)
      ? value.map(asNumbers)
      : value && typeof value === 'object'
        ? Object.entries(value).map(([name, part]) => [name, asNumbers(part)])
        : value

/**
 * A throw becomes a plain value, so both readers have to fail on the same texts, whatever their
 * errors say.
 */
const tried = (read: (text: string) => unknown, text: string) => {
  try {
    return asNumbers(read(text))
  } catch {
    return 'no JSON'
  }
}

test('any text is read as JSON.parse reads it, long whole numbers apart', () => {
  // Without the long number in front, `readJson` would hand most texts straight to `JSON.parse`,
  // and the comparison would show nothing.
  const texts = randomTexts(10_000).map((text) => `[${LONG},${text}]`)
  const different = texts.filter(
    (text) => JSON.stringify(tried(readJson, text)) !== JSON.stringify(tried(JSON.parse, text)),
  )
  expect(different).toEqual([])
  // About a quarter of the texts get a stray piece; this makes sure that enough of them really
  // break.
  expect(texts.filter((text) => tried(readJson, text) === 'no JSON').length).toBeGreaterThan(1000)
})

// By the square of its length each of them would take minutes.
test.each([
  ['half a text', `${LONG}"${'\\"'.repeat(1e6)}`],
  ['quotes', `${LONG}${'"'.repeat(1e6)}`],
  ['spaces', `${LONG}"\\u0000"${' '.repeat(1e6)}`],
  ['one number', '9'.repeat(1e6)],
])('%s of a megabyte takes a moment', (_, text) => {
  // Processor time, unlike the clock, leaves out waiting for other processes. It comes in
  // microseconds, so the limit is one second.
  const before = process.cpuUsage()
  tried(readJson, text)
  expect(process.cpuUsage(before).user / 1000).toBeLessThan(1000)
})
