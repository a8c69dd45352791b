// Game ids have 19 digits, more than a number holds: such whole numbers travel as bigint. The marker stands for
// them inside a text while JSON.parse or JSON.stringify does the rest of the work.
const MARK = '\u0000n'
const TOKENS = /"[^"\\]*(?:\\.[^"\\]*)*"|-?\d+(?:\.\d+)?(?:[eE][+-]?\d+)?/g

export function readJson(text: string): unknown {
  if (!/\d{16}/.test(text)) return JSON.parse(text)
  const marked = text.replace(TOKENS, (token) =>
    /^-?\d{16,}$/.test(token) && !Number.isSafeInteger(Number(token)) ? `"\\u0000n${token}"` : token,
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
  return hasLong ? text.replace(/"\\u0000n(-?\d+)"/g, '$1') : text
}
