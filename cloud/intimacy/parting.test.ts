/*
 * Plays through the end of a relation: by a resident's own answer, by a person's yes or no, by a
 * day without an answer and by a deleted account. Each test begins with two people who are already
 * bound, sends a letter that asks to part, and then either answers it or turns the clock forward
 * so that the waiting deeds run. Whether the nook can still be fetched shows whether the relation
 * holds.
 */
import { expect, test } from 'vitest'
import { givePrivateGift } from '../../src/gift/giftApi'
import {
  acceptRelationRelease,
  rejectRelationRelease,
  requestRelationRelease,
} from '../../src/relation/letters/lettersApi'
import { fetchNook, fetchRelations } from '../../src/relation/section/intimacyRelationsApi'
import { startTestCloud } from '../../testing/startTestCloud'
import { giftById } from '../gifts/giftCatalogue'
import { historyPage } from '../messages/chatHistory'
import { addPerson } from '../people/people'
import { residentIds } from '../people/seededPeople'
import { turnForward } from '../residents/clock'
import { intimacyBetween, setIntimacy } from './addIntimacy'
import { agree, ask } from './asking'
import { answerRelease, askToPart, endAllRelations } from './parting'
import { addRing } from './rings'

const [SISTERS, BEAR] = [2, 3]

/**
 * Binds the signed-in person to a given partner, or to a newly added one who is no resident and so
 * answers nothing by themselves. An intimacy of 100 is well above the 20 that this relation type
 * needs.
 */
async function startBound(partner: number | null = null) {
  const cloud = await startTestCloud()
  const me = await cloud.signIn()
  const other = partner ?? cloud.world.step(() => addPerson(cloud.world, { nickname: '她', isRegistered: true })).id
  cloud.world.step(() => {
    setIntimacy(cloud.world, me.id, other, 100)
    addRing(cloud.world, me.id, BEAR)
    agree(cloud.world, other, ask(cloud.world, [me.id, other], SISTERS, BEAR, '好吗'))
  })
  const { relationUnionId } = (await fetchRelations(me.id)).data!.relationList[0]!
  return { ...cloud, me, other, unionId: relationUnionId }
}

test('two part when both want to: the nook is gone, and they begin anew', async () => {
  const { world, me, unionId } = await startBound(residentIds[13])
  expect((await requestRelationRelease(unionId, '想一个人静静')).isSuccess).toBe(true)
  // One letter at a time: the first is still waiting, so a second is refused.
  expect((await requestRelationRelease(unionId, '快点')).isSuccess).toBe(false)
  expect((await fetchNook(unionId)).isSuccess).toBe(true)
  // A resident agrees after 4 seconds, so 10 are enough, and far too few for the letter to run
  // out.
  turnForward(world, 10_000)
  expect((await fetchNook(unionId)).isSuccess).toBe(false)
  expect(intimacyBetween(world, me.id, residentIds[13]!)).toBe(0)
})

test('a farewell that speaks of wanting to die is answered with where help is, and by no yes', async () => {
  const { world, me, unionId } = await startBound(residentIds[13])
  await requestRelationRelease(unionId, '我不想活了，别再找我')
  // An ordinary letter would have been agreed to long before these 20 seconds are over, so a nook
  // that is still there shows that no yes was planned.
  turnForward(world, 20_000)
  expect((await fetchNook(unionId)).isSuccess).toBe(true)
  expect(historyPage(world, me.id, residentIds[13]!, 0).messages[0]!.data).toContain('谢谢你告诉我')
})

test('gifts bless a nook, and that outlives a parting', async () => {
  const { world, me, other, unionId } = await startBound()
  const blessing = async () => (await fetchNook(unionId)).data?.totalBlessingVal
  expect(await blessing()).toBe(0)
  world.step(() => world.people.change(me.id, { diamonds: 100 }))
  const rose = giftById(2)!
  await givePrivateGift(other, rose, 3)
  expect(await blessing()).toBe(rose.price * 3)
  world.step(() => {
    // Agreeing sets the intimacy to 0, which is why it is raised again before the two can ask
    // anew. The old unionId is used for the last check, so the renewed bond has to carry the same
    // one.
    answerRelease(world, other, askToPart(world, me.id, unionId, '再见'), true)
    setIntimacy(world, me.id, other, 100)
    addRing(world, me.id, BEAR)
    agree(world, other, ask(world, [me.id, other], SISTERS, BEAR, '我们和好吧'))
  })
  expect(await blessing()).toBe(rose.price * 3)
})

test('only the one who was asked can answer, and a no changes nothing', async () => {
  const { world, me, other, unionId } = await startBound()
  const own = world.step(() => askToPart(world, me.id, unionId, '再见'))
  // The signed-in person wrote this letter, and an answer is taken from the other one alone.
  expect((await acceptRelationRelease(own)).isSuccess).toBe(false)
  const stranger = world.step(() => addPerson(world, { nickname: '路人' })).id
  expect(() => world.step(() => askToPart(world, stranger, unionId, '再见'))).toThrow()
  // The first letter has to run out before the partner can send one, since a bond holds a single
  // open letter. After 25 hours it has expired and the bond is as it was.
  turnForward(world, 25 * 3600_000)
  const theirs = world.step(() => askToPart(world, other, unionId, '再见'))
  expect((await rejectRelationRelease(theirs)).isSuccess).toBe(true)
  expect((await fetchNook(unionId)).isSuccess).toBe(true)
  // Who leaves for good holds nobody.
  world.step(() => endAllRelations(world, other))
  expect((await fetchRelations(me.id)).data!.relationList).toEqual([])
})

test('a letter that nobody can answer any more holds nobody, and one that stays unanswered changes nothing', async () => {
  const { world, me, other, unionId } = await startBound()
  // Tells whether the nook is still there once a letter has had its full day. An expired letter is
  // cleared from the bond, so this can be called again.
  const askAndWait = async () => {
    world.step(() => askToPart(world, me.id, unionId, '再见'))
    turnForward(world, 25 * 3600_000)
    return (await fetchNook(unionId)).isSuccess
  }
  expect(await askAndWait()).toBe(true)
  // Only the partner's account changes between the two calls, so the different outcome comes from
  // that.
  world.step(() => world.people.change(other, { destroyedAt: Date.now() }))
  expect(await askAndWait()).toBe(false)
})
