import { expect, test } from 'vitest'
import { startTestCloud } from '../../testing/startTestCloud'
import { addPerson } from '../people'
import { turnForward } from '../residents/clock'
import { seededRandom } from '../seededRandom'
import { DAY_MS } from '../time'
import { setIntimacy } from './addIntimacy'
import { agree, ask, decline } from './asking'
import { bondsOf, isCp, openBondsOf, partnerIn } from './bonds'
import { rings, typeBy } from './kinds'
import { answerRelease, askToPart } from './parting'
import { countRings } from './rings'
import { buySeat } from './seats'

test('300 questions, answers, partings and seats among five people: no two CPs, no lost ring, no lost diamond', async () => {
  const { world } = await startTestCloud()
  const random = seededRandom('bonds')
  const pick = <T>(from: readonly T[]) => from[Math.floor(random() * from.length)]!
  const people = world.step(() =>
    Array.from(
      { length: 5 },
      (_, at) => addPerson(world, { nickname: `${at}`, isRegistered: true, diamonds: 9000 }).id,
    ),
  )
  const begin = people.length * rings.length * countRings(world, people[0]!, 1)
  let given = 0
  let paid = 0
  const letterTo = (id: number) => pick(openBondsOf(world, id).filter(({ pair }) => pair[1] === id))?.letter?.id ?? 0

  const deeds = [
    (one: number, other: number) => {
      setIntimacy(world, one, other, 600)
      const type = typeBy(1 + Math.floor(random() * 4))!
      ask(world, [one, other], type.id, pick(rings.filter(({ kind }) => kind === type.propType)).look.id, '好吗')
    },
    (one: number) => {
      agree(world, one, letterTo(one))
      given++
    },
    (one: number) => decline(world, one, letterTo(one), '不'),
    (one: number) => void askToPart(world, one, pick(bondsOf(world, one))?.unionId ?? '', '再见'),
    (one: number) => answerRelease(world, one, pick(bondsOf(world, one))?.release?.id ?? 0, random() < 0.7),
    (one: number) => {
      const before = world.people.get(one)!.diamonds
      paid += before - buySeat(world, one)
    },
  ]
  let done = 0
  for (let at = 0; done < 300 && at < 3000; at++) {
    const one = pick(people)
    const other = pick(people.filter((id) => id !== one))
    try {
      world.step(() => pick(deeds)(one, other))
      done++
    } catch {
      // Refused: the step has changed nothing.
    }
    if (at % 60 === 59) turnForward(world, DAY_MS)

    const open = new Set(people.flatMap((id) => openBondsOf(world, id).map(({ unionId }) => unionId)))
    const kept = people.flatMap((id) => rings.map(({ look }) => countRings(world, id, look.id)))
    expect(kept.reduce((sum, count) => sum + count, 0) + open.size + given).toBe(begin)
    for (const id of people) {
      const mine = bondsOf(world, id)
      expect(mine.filter(isCp).length).toBeLessThan(2)
      for (const bond of mine) expect(bondsOf(world, partnerIn(bond, id))).toContainEqual(bond)
    }
  }
  const left = people.map((id) => world.people.get(id)!.diamonds).reduce((sum, one) => sum + one, 0)
  expect([left + paid, done >= 200]).toEqual([people.length * 9000, true])
})
