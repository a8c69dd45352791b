// Game ids have 19 digits, more than a number can hold, so they are read as bigint. JSON.parse and JSON.stringify can't
// do that: while they run, such a number is replaced by a text that begins with MARK. MARK is random and never leaves
// this device, so that nobody can write a text that is taken for a number.
const MARK = `${crypto.getRandomValues(new Uint32Array(4))}:`
const MARKED = new RegExp(`"${MARK}(-?\\d+)"`, 'g')

// The closing quote is optional, or broken JSON would take quadratic time. A number before a colon is matched with it,
// since it is no value.
const TOKENS = /"[^"\\]*(?:\\.[^"\\]*)*"?|-?\d[\d.eE+-]*(?:\s*:)?/g
// At most a hundred digits, since very long ones take a bigint too much time.
const LONG = /^-?[1-9]\d{15,99}$/

/** `JSON.parse`, with whole numbers that are too long for a number as bigint. */
export function readJson(text: string): unknown {
  if (!/\d{16}/.test(text)) return JSON.parse(text)
  const marked = text.replace(TOKENS, (token) =>
    LONG.test(token) && !Number.isSafeInteger(Number(token)) ? `"${MARK}${token}"` : token,
  )
  if (marked === text) return JSON.parse(text)
  return JSON.parse(marked, (_, value) =>
    typeof value === 'string' && value.startsWith(MARK) ? BigInt(value.slice(MARK.length)) : value,
  )
}

/** `JSON.stringify` for values that may contain models and bigints. */
export function writeJson(value: unknown): string {
  let hasLong = false
  const text = JSON.stringify(value, (_, part) => {
    if (typeof part?.toJson === 'function') return part.toJson()
    if (typeof part !== 'bigint') return part
    hasLong = true
    return MARK + part
  })
  return hasLong ? text.replace(MARKED, '$1') : text
}
