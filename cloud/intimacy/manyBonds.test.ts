/*
 * Plays five people who ask, answer, part and buy seats at random while connections are cut and
 * the cloud is killed, then checks the books. Every action goes through act, which repeats a
 * request until it succeeds or is refused. Letters, partings, given rings and paid diamonds are
 * counted on this side, from the answers received. At each restart look checks the stored bonds,
 * and at the end the stored rings and diamonds must add up with those counts to what was there at
 * the start.
 */
import { expect, test } from 'vitest'
import { setStorage } from '../../src/core/LocalStore'
import { provideUserStore } from '../../src/core/UserStore'
import { UserTokenModel } from '../../src/models/session'
import type { ApiResponse } from '../../src/net/ApiResponse'
import { AppRequest } from '../../src/net/AppRequest'
import { MemoryBox } from '../../src/platform/KeyValueBox'
import { buyRelationSeat, sendInvitation } from '../../src/relation/apply/applyApi'
import {
  acceptRelationInvite,
  acceptRelationRelease,
  rejectRelationInvite,
  rejectRelationRelease,
  requestRelationRelease,
} from '../../src/relation/letters/lettersApi'
import { startKillableCloud } from '../../testing/startKillableCloud'
import { startLogin } from '../people/logins'
import { addPerson } from '../people/people'
import { turnForward } from '../residents/clock'
import { seededRandom } from '../seededRandom'
import { DAY_MS } from '../time'
import type { World } from '../World'
import { setIntimacy } from './addIntimacy'
import { bondsOf, freeSeatsOf, isCp, openBondsOf, partnerIn, unionIdOf } from './bonds'
import { allRings, relationTypeById } from './relationTypes'
import { addRing, countRings } from './rings'

/**
 * How many actions must succeed. Refused ones don't count.
 */
const DEEDS = 300
const DIAMONDS = 9000
const RINGS = 3

test('300 questions, answers, partings and seats outlive cut connections and killed clouds: no two CPs, no lost ring or diamond', async () => {
  // A fixed seed, so the choices are drawn from the same sequence in each run.
  const random = seededRandom('bonds')
  // An empty list gives undefined in spite of the type, so callers that pick from letters check
  // for it.
  const pick = <T>(from: readonly T[]) => from[Math.floor(random() * from.length)]!
  const cloud = await startKillableCloud((world) => {
    const ids = [1, 2, 3, 4, 5].map((name) => {
      return addPerson(world, { nickname: `${name}`, isRegistered: true, diamonds: DIAMONDS }).id
    })
    // Five people with three of each ring: the sum that the last check has to find again.
    const begin = ids.length * allRings.length * RINGS
    for (const id of ids)
      for (const { look } of allRings) for (let at = 0; at < RINGS; at++) addRing(world, id, look.id)
    return { begin, people: ids.map((id) => ({ id, token: startLogin(world, id) })) }
  })
  const ids = cloud.people.map(({ id }) => id)
  setStorage(new MemoryBox())
  AppRequest.init({ baseURL: cloud.url, timeout: 10_000 })
  const user = provideUserStore()

  // Letters that somebody has heard of; most have had their answer long ago.
  const letters: { id: number; to: number }[] = []
  // Requests to part, with the person who has to answer.
  const partings: typeof letters = []
  // Rings that went into an accepted relation, diamonds spent, and actions that succeeded.
  let [given, paid, done] = [0, 0, 0]

  /** Whatever happened to the connections: what lies on disk is whole. */
  function look(world: World) {
    for (const id of ids) {
      const mine = bondsOf(world, id)
      expect(mine.filter(isCp).length).toBeLessThan(2)
      expect(freeSeatsOf(world, id)).toBeGreaterThanOrEqual(0)
      // The relation must be found from the partner's side too, with equal content, so a
      // half-written bond would show.
      for (const bond of mine) expect(bondsOf(world, partnerIn(bond, id))).toContainEqual(bond)
    }
  }

  /** A day passes while the cloud is down, and everybody is close again. */
  function passDay(world: World) {
    // Looks before the day passes as well as after, to tell damage by the kill from damage by the
    // deeds that run out.
    look(world)
    turnForward(world, DAY_MS)
    look(world)
    world.step(() => {
      // Each pair once. Without it, questions could fail for distance.
      for (const one of ids) for (const other of ids) if (one < other) setIntimacy(world, one, other, 600)
    })
  }

  /** In somebody's name. Whoever hears nothing taps again. */
  async function act<T>(id: number, request: () => Promise<ApiResponse<T>>): Promise<ApiResponse<T> | null> {
    const { token } = cloud.people.find((one) => one.id === id)!
    user.setToken(UserTokenModel.of({ accessToken: token, userId: id, accessTokenExpireSeconds: 3600 }))
    for (;;) {
      // Started but not awaited, so that the trouble can hit the request on its way.
      const asking = request()
      await cloud.makeTrouble(20, passDay, random)
      const answer = await asking
      if (answer.isSuccess) return answer
      // A refusal is final and gives null. Any other failure goes round again with the same
      // request.
      if (answer.status === 'error') return null
    }
  }

  async function ask(userId: number, other: number) {
    // One of the types 1 to 4: a random 0.6 gives 2, and so type 3.
    const type = relationTypeById(1 + Math.floor(random() * 4))!
    // Of the fitting kind, so that the question is not refused for its ring.
    const propId = pick(allRings.filter(({ kind }) => kind === type.propType)).look.id
    const answer = await act(userId, () => sendInvitation({ userId: other, typeId: type.id, propId, content: '好吗' }))
    if (answer) letters.push({ id: Number(answer.data!.record_id), to: other })
    return answer
  }
  async function agree() {
    // Mostly recent letters, so a fair share can still be open. Some are answered already, which
    // tests the refusal.
    const letter = pick(letters.slice(-6))
    const answer = letter && (await act(letter.to, () => acceptRelationInvite(letter.id)))
    // This ring stays with the relation and does not return when the two part.
    if (answer) given++
    return answer
  }
  const decline = async () => {
    const letter = pick(letters.slice(-6))
    return letter && act(letter.to, () => rejectRelationInvite(letter.id, '不'))
  }
  async function part(one: number, other: number) {
    const answer = await act(one, () => requestRelationRelease(unionIdOf(one, other), '再见'))
    if (answer) partings.push({ id: (answer.rawData as { data: { record_id: number } }).data.record_id, to: other })
    return answer
  }
  const answerParting = async () => {
    const letter = pick(partings.slice(-3))
    // Seven in ten partings are accepted, which frees seats and lets the same people ask again.
    return letter && act(letter.to, () => (random() < 0.7 ? acceptRelationRelease : rejectRelationRelease)(letter.id))
  }
  const balances = new Map(ids.map((id) => [id, DIAMONDS]))
  async function buy(one: number) {
    const answer = await act(one, buyRelationSeat)
    if (answer) {
      // The price is the drop in the balance: from 9000 to 8480 adds 520.
      paid += balances.get(one)! - answer.data!
      balances.set(one, answer.data!)
    }
    return answer
  }

  // Before the first action, since passDay is what makes everybody close enough to ask.
  await cloud.kill(passDay)
  // Refusals are common, so up to 3000 attempts are allowed. The limit keeps the test from running
  // forever.
  for (let at = 0; done < DEEDS && at < DEEDS * 10; at++) {
    const one = pick(ids)
    // ask is listed twice to be drawn twice as often. The functions for answering ignore both
    // people and act for whoever received the letter.
    if (await pick([ask, ask, agree, decline, part, answerParting, buy])(one, pick(ids.filter((id) => id !== one))))
      done++
  }
  // Also demands more than 15 troubles, as a quiet run would prove little.
  expect([done, cloud.countTroubles() > 15]).toEqual([DEEDS, true])

  await cloud.kill((world) => {
    look(world)
    // A set, because a waiting letter is found from both of its people but holds only one ring.
    const open = new Set(ids.flatMap((id) => openBondsOf(world, id).map(({ unionId }) => unionId)))
    const kept = ids.flatMap((id) => allRings.map((ring) => countRings(world, id, ring.look.id)))
    // A ring is with a person, in a waiting letter or given. With 2 letters open and 40 given, 42
    // fewer than at the start must be left.
    expect(kept.reduce((sum, count) => sum + count, 0) + open.size + given).toBe(cloud.begin)
    const left = ids.map((id) => world.people.get(id)!.diamonds).reduce((sum, one) => sum + one, 0)
    expect(left + paid).toBe(ids.length * DIAMONDS)
  })
  user.clearSession()
})
