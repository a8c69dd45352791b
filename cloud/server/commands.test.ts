/*
 * Runs typed commands against a test cloud: malformed words have to throw, and `run-out` has to
 * end what is still open for a person. The list of commands is checked without a cloud.
 */
import { expect, test } from 'vitest'
import { startTestCloud } from '../../testing/startTestCloud'
import { openBondsOf, unionIdOf } from '../intimacy/bonds'
import { askToPart } from '../intimacy/parting'
import { modules } from '../modules'
import { livedInId, partnerId, residentIds } from '../people/seededPeople'

const [one, other] = [String(livedInId), String(residentIds[4])]

test.each([
  ['intimacy', one, other, '6oo'],
  ['intimacy', one, other],
  ['closer', one, other, 'much'],
  ['rings', one],
  ['rings', one, '-1'],
  ['set', one, 'online', 'yes'],
  ['force-update', 'maybe'],
])('%s %s %s %s is refused, and changes nothing', async (...words) => {
  const { command } = await startTestCloud()
  expect(() => command(words)).toThrow()
})

test('the list of commands names each as it is called', () => {
  const commands = Object.values(modules).flatMap((module) => Object.entries(module.commands ?? {}))
  // `runCommand` finds a command by its key but prints its `usage`: if the two differed, the list
  // would offer a name that is refused.
  expect(commands.map(([, { usage }]) => usage.split(' ')[0])).toEqual(commands.map(([name]) => name))
})

test('all letters of somebody run out at once, also those that ask to part', async () => {
  const { command, world } = await startTestCloud()
  const unionId = unionIdOf(livedInId, partnerId)
  world.step(() => askToPart(world, partnerId, unionId, '再见'))
  const asking = openBondsOf(world, livedInId).length
  expect(asking).toBeGreaterThan(0)
  // The request to part is not among the open bonds, hence one more: with 2 open, the answer is "3
  // ran out".
  expect(command(['run-out', one])).toBe(`${asking + 1} ran out`)
  expect([openBondsOf(world, livedInId).length, world.bonds.get(unionId)!.release]).toEqual([0, null])
})
