// Game ids have 19 digits, more than a number holds: such whole numbers travel as bigint. While JSON.parse or
// JSON.stringify does the rest of the work, a text that begins with NIL and "n" stands for them. A text that begins with
// NIL by itself gets one more of it meanwhile: without it, a title could pass for a number.
const NIL = '\u0000'
const QUOTED_NIL = '"\\u0000'

export function readJson(text: string): unknown {
  if (!/\d{16}/.test(text)) return JSON.parse(text)
  let hasLong = false
  const marked = replaceValues(text, (value) => {
    if (value[0] === '"') return QUOTED_NIL + value.slice(1)
    if (!isLong(value)) return value
    hasLong = true
    return `${QUOTED_NIL}n${value}"`
  })
  if (!hasLong) return JSON.parse(text)
  return JSON.parse(marked, (_, value) => {
    if (typeof value !== 'string' || value[0] !== NIL) return value
    return value[1] === 'n' ? BigInt(value.slice(2)) : value.slice(1)
  })
}

/** Models inside the value write themselves. */
export function writeJson(value: unknown): string {
  let hasMark = false
  const mark = (text: string) => {
    hasMark = true
    return NIL + text
  }
  const text = JSON.stringify(value, (_, part) => {
    if (typeof part === 'string') return part[0] === NIL ? mark(part) : part
    if (typeof part?.toJson === 'function') return part.toJson()
    return typeof part === 'bigint' ? mark(`n${part}`) : part
  })
  if (!hasMark) return text
  return replaceValues(text, (value) => {
    const rest = value.slice(QUOTED_NIL.length)
    return value[0] !== '"' ? value : rest[0] === 'n' ? rest.slice(1, -1) : `"${rest}`
  })
}

// A hundred digits are no id, and a bigint takes more time for each the more there are.
const isLong = (number: string) => /^-?[1-9]\d{15,99}$/.test(number) && !Number.isSafeInteger(Number(number))

/** Changes the numbers of a JSON text, and its texts that begin with NIL. Names of fields stay as they are. */
function replaceValues(json: string, change: (value: string) => string): string {
  const next = /"|-?\d[\d.eE+-]*/g
  const name = /\s*:/y
  let changed = ''
  let done = 0
  for (let found = next.exec(json); found; found = next.exec(json)) {
    const { 0: start, index } = found
    if (start === '"') next.lastIndex = endOfText(json, index)
    if (start === '"' && !json.startsWith(QUOTED_NIL, index)) continue
    name.lastIndex = next.lastIndex
    if (name.test(json)) continue
    const value = json.slice(index, next.lastIndex)
    const other = change(value)
    if (other === value) continue
    changed += json.slice(done, index) + other
    done = next.lastIndex
  }
  return changed + json.slice(done)
}

/** Behind the quote that closes the text whose first quote is `at`. One pattern for it would take too long, or too much. */
function endOfText(json: string, at: number): number {
  for (let quote = json.indexOf('"', at + 1); quote > 0; quote = json.indexOf('"', quote + 1)) {
    let first = quote
    while (json[first - 1] === '\\') first--
    if ((quote - first) % 2 === 0) return quote + 1
  }
  return json.length
}
