import { LetterStatus, RelationLetter, RelationResult } from '../../src/models/letters'
import { changeSaid, sayFor } from '../messages/say'
import { FIRST_PERSON_ID } from '../people/people'
import { isBlockBetween } from '../people/relations'
import { isResident } from '../residents/company'
import { type Deeds, later } from '../residents/later'
import { refuse } from '../server/http'
import { DAY_MS } from '../time'
import { newId, type World } from '../World'
import { intimacyBetween } from './addIntimacy'
import { askedBy, type Bond, cpOf, freeSeatsOf, isCp, openBondsOf, putBond, unionOf } from './bonds'
import { rings, typeBy } from './kinds'
import { addRing, takeRing } from './rings'
import { addSeat, seatQuote } from './seats'
import { answerOf } from './temper'

declare module '../residents/later' {
  interface Deeds {
    answerBond: { unionId: string; letterId: number }
    endLetter: { unionId: string; letterId: number }
  }
}

/** Why the app leads somebody elsewhere in place of asking. */
const Refused = { noSeat: 19001, tooFar: 19002, hasCp: 19003, otherHasCp: 19004 }

const THINKING_MS = 4000

/** Refuses what cannot become of two people, at the question and again at the answer. */
function checkPair(world: World, [asker, asked]: Bond['pair'], typeId: number) {
  const [type, other] = [typeBy(typeId), world.people.get(asked)]
  const isSomebody = other?.isRegistered && other.destroyedAt === null && asked >= FIRST_PERSON_ID
  if (!type || !isSomebody || asker === asked) throw refuse('用户不存在')
  if (isBlockBetween(world, asker, asked)) throw refuse('对方暂时不想收到你的申请')
  // Before the distance: nobody has to come closer for what can't be.
  if (type.isUnique && cpOf(world, asker)) throw refuse('你已经有CP了', Refused.hasCp)
  if (type.isUnique && cpOf(world, asked)) throw refuse('对方已经有CP了', Refused.otherHasCp)
  if (intimacyBetween(world, asker, asked) < type.minIntimacyVal) throw refuse('亲密值不足', Refused.tooFar)
}

function checkHasSeat(world: World, id: number) {
  if (freeSeatsOf(world, id) <= 0)
    throw refuse('关系位满了，先到自己的主页解锁一个', Refused.noSeat, { data: seatQuote(world, id) })
}

export function checkMayAsk(world: World, pair: Bond['pair'], typeId: number) {
  checkPair(world, pair, typeId)
  const state = world.bonds.get(unionOf(...pair))?.state
  if (state === 'bound') throw refuse('你们已经建立亲密关系了')
  if (state === 'asked') throw refuse('你们之间还有一封信在等待回应')
  if (isCp({ typeId })) {
    if (askedBy(world, pair[0]).some(isCp)) throw refuse('你的CP申请还在等待回应')
  } else checkHasSeat(world, pair[0])
}

const letterOf = (bond: Readonly<Bond>, status: number) =>
  RelationLetter.of({
    senderUid: bond.pair[0],
    recordId: bond.letter!.id,
    relationTypeId: bond.typeId,
    propId: bond.propId,
    relationName: typeBy(bond.typeId)!.name,
    status,
    expireTime: bond.since + DAY_MS,
    relationUnionId: bond.unionId,
    content: bond.letter!.content,
  })

/** Sends the letter. It holds its ring until it is answered. */
export function ask(world: World, pair: Bond['pair'], typeId: number, propId: number, content: string): number {
  checkMayAsk(world, pair, typeId)
  if (rings.find(({ look }) => look.id === propId)?.kind !== typeBy(typeId)!.propType) throw refuse('道具不适用')
  takeRing(world, pair[0], propId)
  const unionId = unionOf(...pair)
  const { blessing = 0 } = world.bonds.get(unionId) ?? {}
  const letter = { id: newId(world), messageId: '', content }
  const bond: Bond = { unionId, typeId, pair, state: 'asked', since: Date.now(), blessing, propId, letter }
  const messageId = sayFor(world, ...pair, 'intimacy_relation_invite', letterOf(bond, LetterStatus.waiting))
  putBond(world, { ...bond, letter: { ...letter, messageId } })
  later(world, DAY_MS, 'endLetter', { unionId, letterId: letter.id })
  if (isResident(world, pair[1])) later(world, THINKING_MS, 'answerBond', { unionId, letterId: letter.id })
  return letter.id
}

type Outcome = Exclude<(typeof LetterStatus)[keyof typeof LetterStatus], 0>

/** The letter has its answer, or none any more; both read it in their chat. A ring that was not taken goes back. */
function close(world: World, bond: Readonly<Bond>, status: Outcome, reason = '') {
  const { pair, unionId, typeId, propId } = bond
  const isAgreed = status === LetterStatus.agreed
  putBond(world, { ...bond, state: isAgreed ? 'bound' : 'apart', since: Date.now() })
  if (!isAgreed) addRing(world, pair[0], propId)
  changeSaid(world, bond.letter!.messageId, 'intimacy_relation_invite', letterOf(bond, status))
  const result = RelationResult.of({
    operatorUid: pair[1],
    recordId: bond.letter!.id,
    relationTypeId: typeId,
    relationName: typeBy(typeId)!.name,
    relationUnionId: unionId,
    propId,
    status,
    reason,
  })
  sayFor(world, pair[1], pair[0], 'intimacy_relation_invite_result', result)
}

/** The question that waits for this person's answer. */
function openLetter(world: World, asked: number, letterId: number): Readonly<Bond> {
  const bond = openBondsOf(world, asked).find(({ pair, letter }) => pair[1] === asked && letter?.id === letterId)
  if (!bond) throw refuse('这封信已经有结果了')
  return bond
}

export function agree(world: World, asked: number, letterId: number) {
  const bond = openLetter(world, asked, letterId)
  checkPair(world, bond.pair, bond.typeId)
  if (!isCp(bond)) checkHasSeat(world, asked)
  close(world, bond, LetterStatus.agreed)
  if (!isCp(bond)) return
  // Nobody has two: whoever else asked or was asked hears of it now, and has the ring back.
  for (const id of bond.pair) {
    for (const other of openBondsOf(world, id).filter(isCp)) close(world, other, LetterStatus.expired)
  }
}

export const decline = (world: World, asked: number, letterId: number, reason: string) =>
  close(world, openLetter(world, asked, letterId), LetterStatus.rejected, reason)

const waiting = (world: World, { unionId, letterId }: Deeds['endLetter']) => {
  const bond = world.bonds.get(unionId)
  return bond?.state === 'asked' && bond.letter?.id === letterId ? bond : null
}

export const bondDeeds = {
  answerBond(world: World, about: Deeds['answerBond']) {
    const bond = waiting(world, about)
    const answer = bond && answerOf(bond.pair[1])
    if (answer === 'yes') {
      const resident = bond!.pair[1]
      if (freeSeatsOf(world, resident) <= 0) addSeat(world, resident)
      agree(world, resident, about.letterId)
    } else if (answer) decline(world, bond!.pair[1], about.letterId, answer.no)
  },

  endLetter(world: World, about: Deeds['endLetter']) {
    const bond = waiting(world, about)
    if (bond) close(world, bond, LetterStatus.expired)
  },
}
