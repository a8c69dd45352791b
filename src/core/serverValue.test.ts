/*
 * Checks that an answer arriving late or out of order does not undo what is newer. `ask` draws a
 * moment from the shared counter when called, and the function it returns dates any data with that
 * moment, so a test sets the order of asking apart from the order of arriving. The counter and the
 * end of the last login are module state that all these tests share, so only the order of moments
 * matters, not their size.
 */
import { expect, test } from 'vitest'
import { int, Model } from '../models/Model'
import { reactive } from './reactive'
import { dropOldAnswers, nextMoment, serverRecord, serverValue } from './serverValue'

/** Asks a question whose answer can come at any time. */
function ask() {
  const askedAt = nextMoment()
  return <T>(data: T) => ({ data, askedAt })
}

test('an answer counts unless the value is newer than its question', () => {
  const balance = serverValue<number | null>(null)
  const [first, second] = [ask(), ask()]
  balance.take(second(20))
  balance.take(first(10)) // late
  expect(balance.value).toBe(20)
  const beforeChange = ask()
  const isLast = balance.change(5)
  // Asked at moment 3, while the change to 5 took moment 4: 3 is less than 4, so the 20 is
  // dropped.
  balance.take(beforeChange(20))
  expect(balance.value).toBe(5)
  balance.take(ask()(7))
  // Null data returns early and leaves 7. `isLast` stays true through both answers, since `take`
  // moves `knownAt` but not `changedAt`.
  balance.take(ask()(null))
  expect([balance.value, isLast()]).toEqual([7, true])
  balance.change(6)
  expect(isLast()).toBe(false)
})

test('what a message tells of a part is kept, and an earlier question still brings the rest', () => {
  const names = serverValue<readonly string[]>([])
  const [older, newer] = [ask(), ask()]
  names.edit((all) => ['mei', ...all])
  names.take(newer(['bo']))
  expect(names.value).toEqual(['mei', 'bo'])
  // Older than the answer already taken, so it is dropped whole: the edit is not run over it.
  names.take(older(['an']))
  expect(names.value).toEqual(['mei', 'bo'])
  names.take(ask()(['mei', 'an']))
  expect(names.value).toEqual(['mei', 'an'])
})

test('an older record brings all but what has changed since', () => {
  class Look extends Model('Look', { frame: int, level: int }) {}
  const look = serverRecord<Look>()
  const early = ask()
  look.change({ frame: 5 }) // while the rest is unknown
  // Shown as it is, with frame 1: the frame 5 recorded above is laid over the server's answer
  // only.
  look.showMeanwhile(Look.of({ frame: 1, level: 1 }))
  look.take(early(Look.of({ frame: 1, level: 2 })))
  expect(look.value).toEqual(Look.of({ frame: 5, level: 2 }))
  look.showMeanwhile(Look.of({ frame: 1, level: 1 }))
  expect(look.value).toEqual(Look.of({ frame: 5, level: 2 }))
  look.take(ask()(Look.of({ frame: 3, level: 3 }))) // changed on another phone
  expect(look.value).toEqual(Look.of({ frame: 3, level: 3 }))
})

test('what one login has asked says nothing about the next', () => {
  const [balance, look] = [serverValue(0), serverRecord<never>()]
  const late = ask()
  dropOldAnswers()
  balance.take(late(9))
  // Dropped by its date alone, before the record is looked at, so an empty object will do.
  look.take(late({} as never))
  expect([balance.value, look.value]).toEqual([0, null])
})

test('a view can draw it as text', () => {
  // A subclass has itself as `constructor`, so this holds only while `drawAsSignal` is called for
  // both classes.
  const signal = reactive(0).constructor
  expect([serverValue(0).constructor, serverRecord().constructor]).toEqual([signal, signal])
})
