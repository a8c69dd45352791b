/*
 * Signs a person up and turns the clock forward to see that one resident, and no more, writes to
 * them.
 */
import { expect, test } from 'vitest'
import { fillUserInfo } from '../../src/account/accountApi'
import { startTestCloud } from '../../testing/startTestCloud'
import { turnForward } from '../residents/clock'
import { isResident } from '../residents/residents'

test('who signs up is greeted by a resident within a minute, and once', async () => {
  const { world, signIn } = await startTestCloud()
  const me = await signIn({ isRegistered: false })
  const sign = () => fillUserInfo(new Date(1999, 4, 20).getTime(), 2, 'Mia')
  expect((await sign()).errorMessage).toBe('')
  // The greeting waits 15 to 40 seconds, so a minute is enough for it to be due.
  turnForward(world, 60_000)
  const writers = () => world.conversations.keys({ under: [me.id] }).map(([, peer]) => peer)
  expect(writers()).toEqual([expect.any(Number)])
  expect(isResident(world, writers()[0]!)).toBe(true)
  // A second sign-up must not start another greeting.
  await sign()
  turnForward(world, 3_600_000)
  expect(writers()).toHaveLength(1)
})
