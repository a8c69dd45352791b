import { expect, test } from 'vitest'
import { CP_TYPE_ID } from '../../src/models/intimacy'
import { fetchRelationApplyCheck, sendInvitation } from '../../src/relation/apply/applyApi'
import { fetchNook, fetchRelations } from '../../src/relation/section/relationsApi'
import { startTestCloud } from '../../testing/startTestCloud'
import { addPerson } from '../people'
import { block } from '../relations'
import { turnForward } from '../residents/clock'
import { residentIds } from '../seededPeople'
import { DAY_MS } from '../time'
import type { World } from '../World'
import { setIntimacy } from './addIntimacy'
import { agree, ask, decline } from './asking'
import { cpOf } from './bonds'
import { countRings } from './rings'

const [dumpling, oldCat, farMountains] = [residentIds[13]!, residentIds[4]!, residentIds[18]!]
const [SISTERS, BEAR, DIAMOND] = [2, 3, 1]

async function start() {
  const cloud = await startTestCloud()
  const me = await cloud.signIn()
  const befriend = (...ids: number[]) =>
    cloud.world.step(() => {
      for (const id of ids) setIntimacy(cloud.world, me.id, id, 600)
    })
  return { ...cloud, me, befriend }
}

const stranger = (world: World, nickname: string) => addPerson(world, { nickname, isRegistered: true }).id

test('who is asked answers by character, and a ring that was not taken comes back', async () => {
  const { world, me, befriend } = await start()
  befriend(dumpling, oldCat, farMountains)
  for (const userId of [dumpling, oldCat, farMountains]) {
    const answer = await sendInvitation({ userId, typeId: SISTERS, propId: BEAR, content: '在一起玩吧' })
    expect(answer.isSuccess).toBe(true)
  }
  expect(countRings(world, me.id, BEAR)).toBe(0)
  const mine = async () => {
    const { relationList, inviteList, seatAvailableCnt } = (await fetchRelations(me.id)).data!
    return [relationList.map(({ user }) => user.userId), inviteList.map(({ user }) => user.userId), seatAvailableCnt]
  }
  turnForward(world, 10_000)
  expect(await mine()).toEqual([[dumpling], [farMountains], 1])
  expect(countRings(world, me.id, BEAR)).toBe(1)
  turnForward(world, DAY_MS)
  expect(await mine()).toEqual([[dumpling], [], 2])
  expect(countRings(world, me.id, BEAR)).toBe(2)

  const { relationList } = (await fetchRelations(dumpling)).data!
  expect(relationList.map(({ user }) => user.userId)).toEqual([me.id])
  const nook = (await fetchNook(relationList[0]!.relationUnionId)).data!
  expect([nook.user1.userId, nook.user2.userId, nook.propId]).toEqual([me.id, dumpling, BEAR])
})

test('nobody has two CPs, however many have asked', async () => {
  const { world, me } = await start()
  world.step(() => {
    const [one, other, third] = ['甲', '乙', '丙'].map((name) => stranger(world, name)) as [number, number, number]
    for (const [a, b] of [
      [one, me.id],
      [other, me.id],
      [other, third],
    ] as const)
      setIntimacy(world, a, b, 600)
    const first = ask(world, [one, me.id], CP_TYPE_ID, DIAMOND, '你好')
    const second = ask(world, [other, me.id], CP_TYPE_ID, DIAMOND, '你好')
    expect(() => ask(world, [other, third], CP_TYPE_ID, DIAMOND, '你好')).toThrow('等待回应')
    agree(world, me.id, first)
    expect([cpOf(world, me.id)?.pair, cpOf(world, other)]).toEqual([[one, me.id], undefined])
    expect([one, other].map((id) => countRings(world, id, DIAMOND))).toEqual([2, 3])
    // Answered on another device by now.
    for (const answer of [agree, decline]) expect(() => answer(world, me.id, second, '不')).toThrow('已经有结果')
  })
})

test('what stands against a question is told by its number, and costs nothing', async () => {
  const { world, me, befriend } = await start()
  const codeFor = async (id: number, type: number) => (await fetchRelationApplyCheck(id, type)).code
  expect(await codeFor(dumpling, SISTERS)).toBe(19002)
  befriend(...residentIds)
  expect(await codeFor(residentIds[0]!, CP_TYPE_ID)).toBe(19004)
  world.step(() => {
    for (const id of residentIds.slice(10, 13)) ask(world, [me.id, id], SISTERS, BEAR, '好吗')
  })
  expect(await codeFor(dumpling, SISTERS)).toBe(19001)
  expect(await codeFor(dumpling, CP_TYPE_ID)).toBe(0)
  world.step(() => block(world, dumpling, me.id))
  const answer = await sendInvitation({ userId: dumpling, typeId: CP_TYPE_ID, propId: DIAMOND, content: '好吗' })
  expect(answer.isSuccess).toBe(false)
  expect(countRings(world, me.id, DIAMOND)).toBe(3)
})
