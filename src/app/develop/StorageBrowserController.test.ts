/*
 * Checks the storage browser against a box in memory: which kind of value typed text becomes, what
 * saving an edit leaves as it was, and that deleting and clearing reach the box.
 */
import { expect, test } from 'vitest'
import { MemoryBox, type Stored } from '../../platform/KeyValueBox'
import { StorageBrowserController } from './StorageBrowserController'
import { storageTypeName } from './storageValue'

const LOGIN = { access_token: 'abc', user_id: 5 }

function browse(entries: Record<string, Stored> = {}) {
  const box = new MemoryBox()
  // The box is filled before the controller is made, because the constructor reads it; a later
  // `put` past the controller would not show in `entries`.
  for (const [key, value] of Object.entries(entries)) box.put(key, value)
  return { box, storage: new StorageBrowserController(box) }
}

test.each([
  ['12', 12, 'int'],
  ['1.5', 1.5, 'double'],
  [' true ', true, 'bool'],
  ['null', null, 'null'],
  ['', null, 'null'],
  ['hello world', 'hello world', 'String'],
  ['1234567890123456789', 1234567890123456789n, 'int'],
])('%j is stored as %s', (typed, value, type) => {
  // The key is typed with spaces around it and read back as 'a', so each row checks the trimming
  // of keys too.
  const { box, storage } = browse()
  storage.addKey(' a ', typed)
  expect(box.get('a')).toBe(value)
  expect(storageTypeName(box.get('a')!)).toBe(type)
})

// Each row holds a name, the value before, the edit made to its text and the value after. The text
// '12' would turn into a number if unchanged text were written back, and a list is edited as
// joined text, so it returns as a text.
test.each<[string, Stored, (text: string) => string, Stored]>([
  ['a number in a text', '12', (text) => text, '12'],
  ['the login', LOGIN, (text) => text, LOGIN],
  ['one value of the login', LOGIN, (text) => text.replace('abc', 'xyz'), { ...LOGIN, access_token: 'xyz' }],
  ['a list that becomes a text', ['a', 'b'], (text) => `${text}, c`, 'a, b, c'],
])('saving keeps what it should: %s', (_, before, edit, after) => {
  const { box, storage } = browse({ key: before })
  storage.startEdit('key')
  storage.editText.value = edit(storage.editText.peek())
  storage.saveEdit()
  expect(box.get('key')).toEqual(after)
})

test('the search looks at keys and values, and deleting reaches the device', () => {
  const { box, storage } = browse({ user_token: LOGIN, launches: 3, note: 'ABC' })
  // Spaces and case do not count: 'abc' is found in the JSON of the login and in the note 'ABC'.
  storage.searchQuery.value = ' abc '
  expect(storage.filtered.value.map(([key]) => key)).toEqual(['user_token', 'note'])
  storage.deleteKey('note')
  expect(storage.filtered.value.map(([key]) => key)).toEqual(['user_token'])
  expect(box.keys()).toEqual(['user_token', 'launches'])
  storage.clearAll()
  expect(box.keys()).toEqual([])
})
