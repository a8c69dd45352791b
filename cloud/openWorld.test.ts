/*
 * Opens a world in a temporary folder, damages it to look like one of an older version, and opens
 * it again to see what comes back. Most damage is done inside `step` on the live tables, so
 * closing before the next opening matters: the second world has only the folder to read from. The
 * tests cover seeding and defaults, an unreadable old file, presence in rooms, and tables that are
 * derived from others.
 */
import { existsSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { guardRankOf } from './gifts/givenGifts'
import { openCloud } from './main'
import { haveTalked } from './messages/greetings'
import { openWorld } from './openWorld'
import { livedInId, nuisanceIds, partnerId } from './people/seededPeople'
import { isResident } from './residents/residents'
import type { World } from './World'

test('a saved world keeps what happened, and gets what an older version lacked', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'lumiq-'))
  // Closes the world it is given, if any, before it opens the folder again.
  const reopen = async (world?: World) => {
    await world?.close()
    return openWorld(folder, { isKept: false })
  }
  let world = await reopen()
  const moments = world.moments.count()
  const unread = world.unread.get(livedInId)
  world.step(() => {
    // The modules behind these two tables remain in `filled`, so their seeds do not run again. The
    // opening has to restore both from other records.
    world.writings.removeAll()
    world.unread.removeAll()
    // Taking `medalIds` out leaves a record from before that field existed. It should come back as
    // an empty list, beside the changed name.
    const { medalIds, ...older } = world.people.get(livedInId)!
    world.people.put(livedInId, { ...older, nickname: '老朋友' } as any)
    world.people.remove(nuisanceIds[0]!)
    world.moments.removeAll()
    // With only `moments` struck from the list, only that module is seeded again. The person
    // removed above must stay away, as the seed for people is not repeated.
    const filled = world.facts.get('filled')
    world.facts.put(
      'filled',
      filled.filter((name) => name !== 'moments'),
    )
  })
  world = await reopen(world)
  expect(world.people.get(livedInId)).toMatchObject({ nickname: '老朋友', medalIds: [] })
  expect(world.people.has(nuisanceIds[0]!)).toBe(false)
  expect(world.moments.count()).toBe(moments)
  expect([haveTalked(world, livedInId, partnerId), world.unread.get(livedInId)]).toEqual([true, unread])
  await world.close()
  rmSync(folder, { recursive: true })
})

test('what the first versions saved hinders no start, and is not lost', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'lumiq-'))
  // The last brace is missing, so this cannot be parsed as JSON.
  writeFileSync(join(folder, 'world.json'), '{"people":[{"id":1001}]')
  const { world, close } = openCloud(folder)
  for (const id of [1, 2, 4, 100])
    expect(world.people.get(id)).toMatchObject({
      nickname: expect.stringMatching(/./),
      avatar: expect.stringMatching(/^cloud:/),
    })
  // Id 1001 from the old file would fall into this range: none of it has entered the new world.
  expect(world.people.keys().filter((id) => id > 100 && id <= 3000)).toEqual([])
  await close()
  // The old file is set aside under another name, not deleted.
  expect(existsSync(join(folder, 'world.json.old'))).toBe(true)
  rmSync(folder, { recursive: true })
})

test('who is in a room is here, also in a world of an older version', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'lumiq-'))
  let world = openWorld(folder, { isKept: false })
  const residents = world.people.keys().filter((id) => isResident(world, id))
  const here = () => residents.filter((id) => world.people.get(id)!.isOnline)
  const before = here()
  // `whereabouts` is left alone, so the saved world has people in rooms who all count as offline.
  world.step(() => residents.forEach((id) => void world.people.change(id, { isOnline: false })))
  await world.close()
  world = openWorld(folder, { isKept: false })
  // The exact list must return. The next line alone would also pass if too many were online.
  expect(here()).toEqual(before)
  expect(here()).toEqual(expect.arrayContaining(world.whereabouts.keys()))
  await world.close()
  rmSync(folder, { recursive: true })
})

test('gifts and dishes of an older version still count', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'lumiq-'))
  let world = openWorld(folder, { isKept: false })
  // The first two values depend on gifts, the last on dishes.
  const seen = () => [guardRankOf(world, livedInId), world.givenGifts.count(), world.lastDishes.get(partnerId)]
  world.step(() => {
    world.dishes.put(1, { by: partnerId, left: 'u1f600', right: 'u1f600', day: 1 })
    world.dishes.put(2, { by: partnerId, left: 'u1f600', right: 'u1f600', day: 2 })
    world.lastDishes.put(partnerId, 2)
  })
  const before = seen()
  world.step(() => {
    // Puts each gift back where it used to lie, under its receiver and the id from its present
    // key. The newer tables are then emptied, so that they must be rebuilt.
    for (const [[, id], given] of world.givenGifts.entries()) world.receivedGifts.put([given.to, id], given)
    for (const table of [world.givenGifts, world.giftSums, world.lastDishes]) table.removeAll()
  })
  // The second round opens a world that has been converted already: gifts must not count twice.
  for (let start = 0; start < 2; start++) {
    await world.close()
    world = openWorld(folder, { isKept: false })
    expect(seen()).toEqual(before)
  }
  await world.close()
  rmSync(folder, { recursive: true })
})
