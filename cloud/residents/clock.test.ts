/*
 * Checks that planned deeds come true in the order of their due times. Plans go in with `later`,
 * `world.deeds` is replaced by functions that record their calls, and `turnForward` moves the
 * clock. It returns only after the due plans have run, so the expectations follow it directly,
 * with no waiting. The first test closes the world and opens it again from the same folder between
 * planning and doing; the second replaces `Date.now`, so that time passes only inside a deed.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test, vi } from 'vitest'
import { startTestCloud } from '../../testing/startTestCloud'
import { openWorld } from '../openWorld'
import { turnForward } from './clock'
import { later } from './later'

test('what was planned comes true in its order, after a restart too, with what follows from it', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'lumiq-'))
  onTestFinished(() => rmSync(folder, { recursive: true }))
  const before = openWorld(folder, { isKept: false })
  before.step(() => {
    // The plans go in as 20, 10, 15, 90, so a result in due order cannot come from the order of
    // insertion. `by` carries the seconds, which makes `done` readable as a list of times.
    for (const seconds of [20, 10, 15, 90]) later(before, seconds * 1000, 'likeMoment', { by: seconds, momentId: 0 })
  })
  // Without the wait, two worlds could be open on one folder at once.
  await before.close()

  const world = openWorld(folder, { isKept: false })
  onTestFinished(() => world.close())
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {})
  onTestFinished(() => errors.mockRestore())
  const done: number[] = []
  // A stored plan holds only the name of its deed and the data, not a function. The reopened world
  // therefore needs its own table before the clock is turned: a due plan whose deed is missing
  // there is removed without effect.
  world.deeds = {
    likeMoment(_, { by }) {
      // Thrown before the push, so 15 never reaches `done`. `carryOut` logs the error once and
      // drops the plan, and 20 still gets its turn.
      if (by === 15) throw new Error('out of order')
      // While this runs, the clock stands at 10 s and not at the end of the turn, so 30 s more
      // makes 40 s, which is still within the 60. Counted from the end of the turn it would be 90
      // s, and 40 would be missing from the first result.
      if (by === 10) later(world, 30_000, 'likeMoment', { by: 40, momentId: 0 })
      done.push(by)
    },
  }
  turnForward(world, 60_000)
  expect(done).toEqual([10, 20, 40])
  expect(errors).toHaveBeenCalledOnce()
  // The clock was left at about 60 s, and 31 s more passes 90. The plan for 90 has stayed in the
  // table until now.
  turnForward(world, 31_000)
  expect(done).toEqual([10, 20, 40, 90])
})

test('a deed that takes a moment holds up none that follows from it', async () => {
  const { world } = await startTestCloud()
  let [now, count] = [Date.now(), 0]
  // The mock reads `now` anew at each call, so the `now += 5` below is seen at once by
  // `residentsNow`.
  const clock = vi.spyOn(Date, 'now').mockImplementation(() => now)
  onTestFinished(() => clock.mockRestore())
  const plan = () => later(world, 10_000, 'likeMoment', { by: 0, momentId: 0 })
  world.deeds = {
    likeMoment() {
      // Say the test starts at T. The first deed is due at T+10000 and ends at T+10005, so it
      // plans the next for T+20005. The clock must then stay at T+10005: the next turn reaches
      // exactly T+20005 and the plan is due. Had `turnForward` set the clock back to T+10000, that
      // turn would end at T+20000, 5 ms too early, and the count would stay at 1.
      now += 5
      count++
      plan()
    },
  }
  world.step(plan)
  for (const expected of [1, 2, 3]) {
    turnForward(world, 10_000)
    expect(count).toBe(expected)
  }
})
