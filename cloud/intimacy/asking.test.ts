/*
 * These tests drive asking, agreeing and declining, partly through the app's own API functions
 * against a test cloud and partly by direct calls inside world.step. Each test starts a new cloud
 * through start, which signs in one person and gives them three of each ring. Closeness is set by
 * hand, because a question is refused while the two are too far apart. Time passes only where
 * turnForward moves it, and that lets the delayed answers and expiries run. The ring count and the
 * free seats show whether a refusal or an ended letter cost anything.
 */
import { expect, test } from 'vitest'
import { CP_TYPE_ID } from '../../src/models/intimacy'
import { buyRelationSeat, fetchRelationApplyCheck, sendInvitation } from '../../src/relation/apply/applyApi'
import { acceptRelationInvite } from '../../src/relation/letters/lettersApi'
import { fetchNook, fetchRelations } from '../../src/relation/section/intimacyRelationsApi'
import { startTestCloud } from '../../testing/startTestCloud'
import { historyPage } from '../messages/chatHistory'
import { moveDiamonds } from '../money/moveDiamonds'
import { block } from '../people/followAndBlock'
import { addPerson } from '../people/people'
import { residentIds } from '../people/seededPeople'
import { turnForward } from '../residents/clock'
import { DAY_MS } from '../time'
import type { World } from '../World'
import { setIntimacy } from './addIntimacy'
import { agree, ask, decline } from './asking'
import { cpOf, putBond, unionIdOf } from './bonds'
import { intimacy } from './intimacyModule'
import { allRings } from './relationTypes'
import { addRing, countRings } from './rings'

/**
 * Picked for their answers: the first says yes, the second says no with a reason, and the third
 * lets the letter run out.
 */
const [dumpling, oldCat, farMountains] = [residentIds[13]!, residentIds[4]!, residentIds[18]!]
/**
 * A relation type, then two ring ids. A ring has to be of the kind its type wants, so BEAR goes
 * with SISTERS here and DIAMOND with a CP.
 */
const [SISTERS, BEAR, DIAMOND] = [2, 3, 1]

async function start() {
  const cloud = await startTestCloud()
  const me = await cloud.signIn()
  cloud.world.step(() => giveRings(cloud.world, me.id))
  // 600 points are enough for both relation types used here, so later refusals have another cause
  // than distance.
  const befriend = (...ids: number[]) =>
    cloud.world.step(() => {
      for (const id of ids) setIntimacy(cloud.world, me.id, id, 600)
    })
  return { ...cloud, me, befriend }
}

/** Three of each. */
function giveRings(world: World, id: number) {
  for (const { look } of allRings) for (let at = 0; at < 3; at++) addRing(world, id, look.id)
}

/**
 * Registered, because checkPair refuses a person who is not, and with rings of their own, because
 * the asker pays the ring.
 */
function stranger(world: World, nickname: string): number {
  const { id } = addPerson(world, { nickname, isRegistered: true })
  giveRings(world, id)
  return id
}

test('who is asked answers by character, and a ring that was not taken comes back', async () => {
  const { world, me, befriend } = await start()
  befriend(dumpling, oldCat, farMountains)
  for (const userId of [dumpling, oldCat, farMountains]) {
    // The third letter still passes: the two before it hold two of the three seats, which leaves
    // one.
    const answer = await sendInvitation({ userId, typeId: SISTERS, propId: BEAR, content: '在一起玩吧' })
    expect(answer.isSuccess).toBe(true)
  }
  expect(countRings(world, me.id, BEAR)).toBe(0)
  const mine = async () => {
    const { relationList, inviteList, seatAvailableCnt } = (await fetchRelations(me.id)).data!
    return [relationList.map(({ user }) => user.userId), inviteList.map(({ user }) => user.userId), seatAvailableCnt]
  }
  // Ten seconds are more than the four a resident thinks. The yes keeps its seat, the no frees
  // one, and the silent letter still holds one: 3 - 2 = 1.
  turnForward(world, 10_000)
  expect(await mine()).toEqual([[dumpling], [farMountains], 1])
  // Three rings went out and only the declined one is back.
  expect(countRings(world, me.id, BEAR)).toBe(1)
  // A whole day ends the letter that got no answer, which gives back its seat and its ring.
  turnForward(world, DAY_MS)
  expect(await mine()).toEqual([[dumpling], [], 2])
  expect(countRings(world, me.id, BEAR)).toBe(2)

  const { relationList } = (await fetchRelations(dumpling)).data!
  expect(relationList.map(({ user }) => user.userId)).toEqual([me.id])
  // The nook is reached through the other person's list, yet user1 is still the one who asked,
  // since the pair keeps its order.
  const nook = (await fetchNook(relationList[0]!.relationUnionId)).data!
  expect([nook.user1.userId, nook.user2.userId, nook.propId]).toEqual([me.id, dumpling, BEAR])
})

test('a letter that speaks of wanting to die is answered with where help is, and by no yes', async () => {
  const { world, me, befriend } = await start()
  befriend(dumpling)
  await sendInvitation({ userId: dumpling, typeId: SISTERS, propId: BEAR, content: '没有你我就不想活了' })
  // Long past the thinking time. The worrying words were answered in another way, so no answer to
  // the question was ever scheduled and the letter simply keeps waiting.
  turnForward(world, 20_000)
  expect((await fetchRelations(me.id)).data!.relationList).toEqual([])
  expect(historyPage(world, me.id, dumpling, 0).messages[0]!.data).toContain('谢谢你告诉我')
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
    // Two people may ask the same person to be their CP at once; only the asker is held to one
    // open CP letter.
    const first = ask(world, [one, me.id], CP_TYPE_ID, DIAMOND, '你好')
    const second = ask(world, [other, me.id], CP_TYPE_ID, DIAMOND, '你好')
    // Refused before the ring is taken, so this attempt changes no count below.
    expect(() => ask(world, [other, third], CP_TYPE_ID, DIAMOND, '你好')).toThrow('等待回应')
    // Agreeing to the first letter also ends the second.
    agree(world, me.id, first)
    expect([cpOf(world, me.id)?.pair, cpOf(world, other)]).toEqual([[one, me.id], undefined])
    // The first asker had 3 rings and gave 1. The other's ring came back with the ended letter, so
    // 2 and 3.
    expect([one, other].map((id) => countRings(world, id, DIAMOND))).toEqual([2, 3])
    // Answered on another device by now.
    for (const answer of [agree, decline]) expect(() => answer(world, me.id, second, '不')).toThrow('已经有结果')
  })
})

test('what stands against a question is told by its number, and costs nothing', async () => {
  const { world, me, befriend } = await start()
  const codeFor = async (id: number, type: number) => (await fetchRelationApplyCheck(id, type)).code
  // Nobody has been befriended yet, so the distance is what refuses.
  expect(await codeFor(dumpling, SISTERS)).toBe(19002)
  befriend(...residentIds)
  expect(await codeFor(residentIds[0]!, CP_TYPE_ID)).toBe(19004)
  // Three waiting letters use up the three seats, though nobody has agreed to anything.
  world.step(() => {
    for (const id of residentIds.slice(10, 13)) ask(world, [me.id, id], SISTERS, BEAR, '好吗')
  })
  expect(await codeFor(dumpling, SISTERS)).toBe(19001)
  // The seats are full, but a CP takes none, so this question is still allowed.
  expect(await codeFor(dumpling, CP_TYPE_ID)).toBe(0)
  world.step(() => block(world, dumpling, me.id))
  const answer = await sendInvitation({ userId: dumpling, typeId: CP_TYPE_ID, propId: DIAMOND, content: '好吗' })
  expect(answer.isSuccess).toBe(false)
  // The block is found before takeRing is reached, so all three rings remain.
  expect(countRings(world, me.id, DIAMOND)).toBe(3)
})

test('who agrees needs a free seat as well, and a seat that was bought is free', async () => {
  const { world, me } = await start()
  // The letters hold seats of their four askers, not of the person asked, so all four can be sent.
  const asked = world.step(() =>
    ['甲', '乙', '丙', '丁'].map((name) => {
      const id = stranger(world, name)
      setIntimacy(world, id, me.id, 600)
      return ask(world, [id, me.id], SISTERS, BEAR, '你好')
    }),
  )
  const answers = []
  // One after the other, since each yes uses a seat that the next one needs. The fourth finds 3 -
  // 3 = 0 free.
  for (const letter of asked) answers.push((await acceptRelationInvite(letter)).errorMessage)
  expect(answers).toEqual(['', '', '', '关系位满了，先到自己的主页解锁一个'])
  // Exactly the price of this seat, which is why the balance is 0 afterwards.
  world.step(() => moveDiamonds(world, me.id, 520, 'byHand'))
  expect((await buyRelationSeat()).isSuccess).toBe(true)
  expect(world.people.get(me.id)!.diamonds).toBe(0)
  // The refusal left the fourth letter open, so the same letter can be accepted now.
  expect((await acceptRelationInvite(asked[3]!)).isSuccess).toBe(true)
})

test('who once agreed beyond their seats, and bought one in vain, has a free one at the next start', async () => {
  const { world, me } = await start()
  world.step(() => {
    for (const name of ['甲', '乙', '丙', '丁', '戊']) {
      const pair = [stranger(world, name), me.id] as const
      const bond = { unionId: unionIdOf(...pair), typeId: SISTERS, pair, since: 1, blessing: 0, propId: BEAR }
      // Written directly, because agree would refuse the fourth.
      putBond(world, { ...bond, state: 'bound', letter: null })
    }
    // With one bought seat the sum is 3 + 1 - 5 = -1 free.
    world.boughtSeats.put(me.id, 1)
  })
  // Run twice to show that a second start adds no further seat: the result stays at one.
  for (let start = 0; start < 2; start++) world.step(() => intimacy.complete!(world))
  expect((await fetchRelations(me.id)).data!.seatAvailableCnt).toBe(1)
})

test('who has a CP hears so, however far the other is', async () => {
  const { world, me, befriend } = await start()
  befriend(dumpling)
  world.step(() => {
    agree(world, dumpling, ask(world, [me.id, dumpling], CP_TYPE_ID, DIAMOND, '你好'))
  })
  // The two have no intimacy set, so 19002 would fit as well. The CP is checked first and wins.
  expect((await fetchRelationApplyCheck(oldCat, CP_TYPE_ID)).code).toBe(19003)
})

test('nobody is bound to somebody who has asked, and deleted their account since', async () => {
  const { world, me, befriend } = await start()
  const gone = world.step(() => stranger(world, '要走的人'))
  befriend(gone)
  const letter = world.step(() => ask(world, [gone, me.id], CP_TYPE_ID, DIAMOND, '好吗'))
  // The account goes after the letter was sent, so only the second check, made on agreeing, can
  // notice it.
  world.step(() => world.people.change(gone, { destroyedAt: Date.now() }))
  expect((await acceptRelationInvite(letter)).isSuccess).toBe(false)
  expect(cpOf(world, me.id)).toBeUndefined()
})
