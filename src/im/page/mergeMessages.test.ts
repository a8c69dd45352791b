/*
 * Checks that merging keeps one sorted list, with person 1 as the reader throughout. Batches go
 * through `merge` in turn, each on the result of the one before; `toBe` then checks that the very
 * same array comes back where nothing is new.
 */
import { expect, test } from 'vitest'
import { ImMessage } from '../../models/im'
import { mergeMessages } from './mergeMessages'

const merge = (known: readonly ImMessage[], arriving: readonly ImMessage[]) => mergeMessages(known, arriving, 1)

const sent = (number: number, more: Partial<ImMessage> = {}) =>
  ImMessage.of({ id: `m${number}`, sender: 1, data: `${number}`, number, revision: number, ...more })
const own = (data: string, more: Partial<ImMessage>) => ImMessage.of({ id: data, sender: 1, data, ...more })
const textsOf = (messages: readonly ImMessage[]) => messages.map(({ data }) => data)

test('pages, live messages and what is not sent yet make one list, whatever their order', () => {
  // Its `after: 4` does not put it before 5: while it is being sent it stands last. The tip does
  // take its place, between 2 and 3.
  const sending = own('sending', { status: 'sending', after: 4 })
  const tip = own('tip', { status: 'tip', after: 2 })
  const list = [[sending], [sent(5), sent(4)], [tip], [sent(2), sent(1)], [sent(4), sent(3)]].reduce(merge, [])
  expect(textsOf(list)).toEqual(['1', '2', 'tip', '3', '4', '5', 'sending'])
  const arrived = sending.with({ status: null, number: 6, revision: 6 })
  const after = merge(list, [sent(7), arrived])
  expect(textsOf(after).slice(-3)).toEqual(['5', 'sending', '7'])
  // A late failure does not undo the arrival of that message, and 1 is already known.
  expect(merge(after, [sending.with({ status: 'failed' }), sent(1)])).toBe(after)
})

test('an old page does not undo a change, and who takes a text back keeps its words', () => {
  const recalled = sent(1, { revision: 9, revoker: 1, data: '' })
  const list = merge([sent(1)], [recalled])
  expect(list[0]).toMatchObject({ revoker: 1, data: '1' })
  expect(merge(list, [sent(1)])).toBe(list)
  const theirs = sent(2, { sender: 3 })
  expect(merge([theirs], [theirs.with({ revoker: 3, revision: 9, data: '' })])[0]?.data).toBe('')
})
