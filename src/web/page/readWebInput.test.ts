/*
 * Checks how a given address becomes one that may be shown, and how the options of a web page are
 * read. The app stands on one of a developer machine's two names, and its web pages are expected
 * on the other.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { Layer } from '../../core/layers'
import { toH5Url } from '../hosts'
import { readAddress, readWebInput } from './readWebInput'

/**
 * `hosts.ts` reads `location` at each call, so replacing the global is enough.
 */
const standAt = (address: string) => vi.stubGlobal('location', new URL(address))
afterEach(() => void vi.unstubAllGlobals())

// Null has several causes: another scheme, a text that is no address (`a.b/c`), broken encoding
// (`%E0%A4%A`), or no text at all (5).
test.each([
  ['/levels', 'http://127.0.0.1:8080/levels'],
  // In a frame with its own origin this one could read the app.
  ['http://localhost:8080/pages/certify/1/a%2Fb?x=1#y', 'http://127.0.0.1:8080/pages/certify/1/a%2Fb?x=1#y'],
  ['https%3A%2F%2Fa.b%2Fc%3Fd%3D1%26e%3D2', 'https://a.b/c?d=1&e=2'],
  ['https://a.b/c?next=https%3A%2F%2Fd.e%3Ff%3D1%26g%3D2', 'https://a.b/c?next=https%3A%2F%2Fd.e%3Ff%3D1%26g%3D2'],
  ['//a.b/c', 'http://127.0.0.1:8080//a.b/c'],
  ['javascript:alert(1)', null],
  ['javascript%3Aalert(1)', null],
  ['data:text/html,hello', null],
  ['file:///etc/passwd', null],
  ['a.b/c', null],
  ['%E0%A4%A', null],
  ['', null],
  [5, null],
])('the address %s shows %s', (given, shown) => {
  standAt('http://localhost:8080')
  expect(readAddress(given)).toBe(shown)
})

test('an address of ours keeps what follows its host, and lands on the host of web pages', () => {
  standAt('http://127.0.0.1:8080')
  expect(['/a', 'https://x.y:1/b?c=1#d', 'https://x.y', 'http://'].map(toH5Url)).toEqual([
    'http://localhost:8080/a',
    'http://localhost:8080/b?c=1#d',
    'http://localhost:8080/',
    'http://',
  ])
})

test('links say with texts what pages say with values', () => {
  standAt('http://localhost:8080')
  const read = (name: string, input?: unknown) => {
    const page = new Layer(name, input, { load: () => new Promise(() => {}) })
    page.dispose()
    return readWebInput(page)
  }
  const url = 'http://127.0.0.1:8080/a'
  expect(read('/web?url=/a&show_app_nav_bar=true&allow_web_nav=no&title=T')).toEqual({
    url,
    title: 'T',
    hasBar: true,
    mayLeave: false,
  })
  // Only `true` and `'true'` switch an option on, so 1 counts as off; an absent `allow_web_nav`
  // means yes.
  expect(read('/web', { url: '/a', show_app_nav_bar: 1 })).toEqual({ url, title: '', hasBar: false, mayLeave: true })
})
