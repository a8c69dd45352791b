import { existsSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { openCloud } from './main'
import { haveTalked } from './messages/greetings'
import { openWorld } from './openWorld'
import { livedInId, nuisanceIds, partnerId } from './people/seededPeople'
import type { World } from './World'

test('a saved world keeps what happened, and gets what an older version lacked', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'lumiq-'))
  const reopen = async (world?: World) => {
    await world?.close()
    return openWorld(folder, { isKept: false })
  }
  let world = await reopen()
  const moments = world.moments.count()
  const unread = world.unread.get(livedInId)
  world.step(() => {
    world.writings.removeAll()
    world.unread.removeAll()
    const { medalIds, ...older } = world.people.get(livedInId)!
    world.people.put(livedInId, { ...older, nickname: '老朋友' } as any)
    world.people.remove(nuisanceIds[0]!)
    world.moments.removeAll()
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
  writeFileSync(join(folder, 'world.json'), '{"people":[{"id":1001}]')
  const { world, close } = openCloud(folder)
  for (const id of [1, 2, 4, 100])
    expect(world.people.get(id)).toMatchObject({
      nickname: expect.stringMatching(/./),
      avatar: expect.stringMatching(/^cloud:/),
    })
  expect(world.people.keys().filter((id) => id > 100 && id <= 3000)).toEqual([])
  await close()
  expect(existsSync(join(folder, 'world.json.old'))).toBe(true)
  rmSync(folder, { recursive: true })
})
