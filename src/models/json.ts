// Game ids have 19 digits, more than a number holds: such whole numbers travel as bigint. While JSON.parse or
// JSON.stringify does the rest of the work, a text stands for them that begins with MARK. It is drawn anew at each start
// and never leaves, so nobody can write it: a title would pass for a number.
const MARK = `${crypto.getRandomValues(new Uint32Array(4))}:`
const MARKED = new RegExp(`"${MARK}(-?\\d+)"`, 'g')

// A text that is not closed goes to the end: tried again from each of its quotes, it would take time by the square of
// its length. A number before a colon is none that could stand there.
const TOKENS = /"[^"\\]*(?:\\.[^"\\]*)*"?|-?\d[\d.eE+-]*(?:\s*:)?/g
// A hundred digits are no id, and a bigint takes more time for each the more there are.
const LONG = /^-?[1-9]\d{15,99}$/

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

/** Models inside the value write themselves. */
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
