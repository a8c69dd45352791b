import { beforeEach, expect, test, vi } from 'vitest'
import { openBox } from './KeyValueBox'

let page: EventTarget
let isFull = false

/** As a browser's: its entries are its own properties. */
const disk = {
  getItem(this: Record<string, string>, name: string) {
    return this[name] ?? null
  },
  setItem(this: Record<string, string>, name: string, text: string) {
    if (isFull) throw new DOMException('full', 'QuotaExceededError')
    this[name] = text
  },
  removeItem(this: Record<string, string>, name: string) {
    delete this[name]
  },
}

const open = (onTrouble: (error: unknown) => void = (error) => expect.unreachable(String(error))) =>
  openBox('box', onTrouble)

beforeEach(() => {
  page = new EventTarget()
  isFull = false
  vi.stubGlobal('localStorage', Object.create(disk))
  vi.stubGlobal('addEventListener', page.addEventListener.bind(page))
})

test('what was put is there for the next page at once, as it was then', () => {
  const box = open()
  const games = [1234567890123456789n, 'ludo']
  box.put('games', games)
  games.pop()
  box.put('gone', true)
  box.delete('gone')
  expect(open().keys()).toEqual(['games'])
  expect(open().get('games')).toEqual([1234567890123456789n, 'ludo'])
})

test.each(['storage', 'pageshow'])('a page hears what another has changed: %s', (event) => {
  const [left, next] = [open(), open()]
  left.put('login', 'mei')
  page.dispatchEvent(new Event(event))
  expect(next.get('login')).toBe('mei')
  const hear = vi.fn()
  left.watch('login', hear)
  next.delete('login')
  page.dispatchEvent(new Event(event))
  page.dispatchEvent(new Event(event))
  expect(left.get('login')).toBeUndefined()
  expect(hear).toHaveBeenCalledOnce()
})

test('what a full disk refuses goes with the next write, unless another page has changed it since', () => {
  const onTrouble = vi.fn()
  const [box, other] = [open(onTrouble), open()]
  box.put('login', 'old')
  page.dispatchEvent(new Event('storage'))
  isFull = true
  box.put('login', 'new')
  box.put('guide', true)
  expect(onTrouble).toHaveBeenCalled()
  expect([box.get('login'), open().get('login')]).toEqual(['new', 'old'])
  other.delete('login')
  page.dispatchEvent(new Event('storage'))
  isFull = false
  box.put('count', 1)
  expect(open().keys().sort()).toEqual(['count', 'guide'])
})
