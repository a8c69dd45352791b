/*
 * Puts records of an older shape into a fresh test cloud and checks what the intimacy and rings
 * modules make of them. The first test writes two bonds by hand, has the module complete the world
 * and reads the outcome through the app's own requests. The second seeds the rings and compares
 * somebody from before with somebody who comes after.
 */
import { expect, test } from 'vitest'
import { fetchNook, fetchRelations } from '../../src/relation/section/intimacyRelationsApi'
import { startTestCloud } from '../../testing/startTestCloud'
import { addPerson } from '../people/people'
import { checkMayAsk } from './asking'
import type { Bond } from './bonds'
import { intimacy } from './intimacyModule'
import { countRings, rings } from './rings'

test('relations of a world from before there were letters stay what they were, for both', async () => {
  const { world, signIn } = await startTestCloud()
  const me = await signIn()
  const since = Date.now() - 99 * 24 * 3600_000
  const [partner, asked] = world.step(() =>
    ['她', '他'].map((nickname, at) => {
      const { id } = addPerson(world, { nickname, isRegistered: true })
      const unionId = `${id}-${me.id}`
      // Here isAccepted stands where a bond now has a state. The first of the two is accepted, the
      // second is a question still open.
      const old = { unionId, typeId: 2, pair: [id, me.id], isAccepted: at === 0, since, blessing: 41, propId: 3 }
      world.bonds.put(unionId, old as unknown as Bond)
      // The index is keyed by person first, so the bond is entered once for each of the two.
      for (const one of [id, me.id]) world.bondsOf.put([one, unionId], unionId)
      return id
    }),
  ) as [number, number]

  // Each start completes the world; the second one finds nothing to do.
  for (let start = 0; start < 2; start++) world.step(() => intimacy.complete!(world))

  for (const [one, other] of [
    [me.id, partner],
    [partner, me.id],
  ] as const) {
    const { relationList, inviteList } = (await fetchRelations(one)).data!
    expect(relationList.map(({ user, startTime }) => [user.userId, startTime])).toEqual([[other, since]])
    expect(inviteList).toEqual([])
    const nook = (await fetchNook(relationList[0]!.relationUnionId)).data!
    expect([nook.totalBlessingVal, nook.propId]).toEqual([41, 3])
  }
  // A question that had no letter can't be answered any more: it is asked anew.
  expect(() => checkMayAsk(world, [me.id, asked], 2)).toThrow('亲密值不足')
})

test('the rings that everybody once had stay theirs; who comes now has none', async () => {
  const { world, signIn } = await startTestCloud()
  const me = await signIn()
  const ringsOf = (id: number) => [countRings(world, id, 1), countRings(world, id, 2)]
  world.step(() => {
    // A stored 0 is not the same as no record: seeding skips this ring and gives 3 of ring 2,
    // which has no record.
    world.rings.put([me.id, 1], 0) // all three were sent
    rings.seed!(world)
    addPerson(world, { id: 77_777 })
  })
  expect([ringsOf(me.id), ringsOf(77_777)]).toEqual([
    [0, 3],
    [0, 0],
  ])
})
