/*
 * Runs `letterFor` against a fresh test cloud, with letters and reader rows put straight into the
 * tables. Each round asks for a letter and then marks it as read, because `letterFor` itself
 * records nothing.
 */
import { expect, test } from 'vitest'
import { startTestCloud } from '../../testing/startTestCloud'
import { block } from '../people/followAndBlock'
import { addPerson } from '../people/people'
import { isResident } from '../residents/residents'
import { newId } from '../World'
import { letterFor } from './letters'

test('one gets the newest letter of a real person that one may read, and then those of residents', async () => {
  const { world, signIn } = await startTestCloud()
  const { id } = await signIn({})
  const me = world.people.get(id)!
  const write = (by: number) => {
    const letter = newId(world)
    world.balloonLetters.put(letter, { by, text: '你好', audio: '', seconds: 0 })
    return letter
  }
  const [older, newer] = world.step(() => {
    const [bo, blocked, gone] = [{}, {}, { destroyedAt: Date.now() }].map((more) => addPerson(world, more).id)
    block(world, me.id, blocked!)
    const letters = [write(bo!), write(bo!)]
    // These are newer than both letters of `bo`, so a walk from the newest meets them first and
    // has to pass over them.
    for (const by of [blocked, gone, me.id]) write(by!)
    return letters
  }) as [number, number]
  const read = (letter: number) => world.step(() => void world.balloonReaders.put([me.id, letter], true))
  for (const expected of [newer, older]) {
    expect(letterFor(world, me)).toBe(expected)
    read(expected)
  }
  const foreign = world.step(() => write(addPerson(world, {}).id))
  expect(letterFor(world, me, false, 'en')).not.toBe(foreign)
  expect(letterFor(world, me)).toBe(foreign)
  read(foreign)
  const rest = new Set<number>()
  // Ends because `read` shrinks what is left, until `letterFor` gives null.
  for (let next = letterFor(world, me); next; next = letterFor(world, me)) {
    rest.add(next)
    read(next)
  }
  const written = world.balloonLetters.entries({ fits: ({ by }) => isResident(world, by) })
  // Letters of residents come in random order, so both sides are sorted before they are compared.
  expect([...rest].sort()).toEqual(written.map(([letter]) => letter).sort())
})
