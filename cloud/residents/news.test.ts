/*
 * Puts one reader through 300 letters, then lets 45 days pass, to show that texts do not repeat
 * for that reader and that tables do not grow without bound. The letters are fetched or written
 * directly, one step each. The days need only `turnForward`, which carries out the plans in the
 * world and those that follow from them. Letters and moments are compared with counts taken after
 * signing in, so what the world holds at the start does not matter.
 */
import { expect, test } from 'vitest'
import { startTestCloud } from '../../testing/startTestCloud'
import { letterFor, writeLetter } from '../home/letters'
import { turnForward } from './clock'

/**
 * 45 of these are 3,888,000,000 ms, more than a JavaScript timer can wait. That does not matter
 * here, as `turnForward` only adds them to a time and sets no timer.
 */
const DAY_MS = 24 * 3_600_000

test('in months nobody reads the same letter twice, the square has news each day, and the world stays small', async () => {
  const { world, signIn } = await startTestCloud()
  const me = await signIn()
  const before = { letters: world.balloonLetters.count(), moments: world.moments.count() }
  const read = new Set<string>()
  for (let count = 0; count < 300; count++) {
    world.step(() => {
      // A letter is written only when there is none for this person. Its id is used in the same
      // step, to mark it as read before the next round looks for a letter.
      const id = letterFor(world, me) ?? writeLetter(world, me)!
      world.balloonReaders.put([me.id, id], true)
      // The set holds texts and not ids, so two different letters with the same words count once
      // and leave the size below 300.
      read.add(world.balloonLetters.get(id)!.text)
    })
  }
  expect(read.size).toBe(300)
  // This limits growth, not the total: 300 readings may leave at most 60 more letters than there
  // were at the start.
  expect(world.balloonLetters.count() - before.letters).toBeLessThanOrEqual(60)

  turnForward(world, 45 * DAY_MS)
  expect(world.facts.get('newMoments')).toHaveLength(60)
  // The list in `newMoments` and the table must agree. If moments that drop off the list stayed in
  // the table, 45 days of news would make this more than 60.
  expect(world.moments.count() - before.moments).toBe(60)
  // Each plan is removed as it is carried out. A deed that planned more than one successor of its
  // own kind would make this number climb over the 45 days.
  expect(world.plans.count()).toBeLessThan(20)
})
