/*
 * Carries a question for a relation from the first check to its end. ask takes the ring, stores
 * the bond as asked, posts the letter in the chat and schedules its expiry, plus a resident's
 * answer where one is due. agree, decline and the scheduled deeds all end in closeLetter, which
 * sets the new state, returns a ring that was not taken and tells both people. A bond record is
 * reused by the same two people, so a letter is recognised by its id together with the state
 * asked.
 */
import { LetterStatus, RelationLetter, RelationResult } from '../../src/models/relationLetters'
import { answerWorryingLetter } from '../messages/residentAnswers'
import { changeSaid, sayFor } from '../messages/say'
import { isBlockBetween } from '../people/followAndBlock'
import { FIRST_PERSON_ID } from '../people/people'
import { type Deeds, later } from '../residents/later'
import { isResident } from '../residents/residents'
import { refuse } from '../server/http'
import { DAY_MS } from '../time'
import { newId, type World } from '../World'
import { intimacyBetween } from './addIntimacy'
import { answerToProposal } from './answerToProposal'
import { askedBy, type Bond, cpOf, freeSeatsOf, isCp, openBondsOf, putBond, unionIdOf } from './bonds'
import { addSeat, seatQuote } from './relationSeats'
import { allRings, relationTypeById } from './relationTypes'
import { addRing, takeRing } from './rings'

// Asking somebody for a relation: by a letter with a ring, which they accept or decline.

declare module '../residents/later' {
  interface Deeds {
    answerBond: { unionId: string; letterId: number }
    endLetter: { unionId: string; letterId: number }
  }
}

/** Refusals for which the app offers a remedy, such as another seat. */
const RefusalCode = { noSeat: 19001, tooFar: 19002, hasCp: 19003, otherHasCp: 19004 }

/**
 * How long a resident waits before answering, in milliseconds.
 */
const THINKING_MS = 4000

/** Refuses a relation that two people can't have. Checked when one asks, and again when the other agrees. */
function checkPair(world: World, [asker, asked]: Bond['pair'], typeId: number) {
  const [type, other] = [relationTypeById(typeId), world.people.get(asked)]
  const isSomebody = other?.isRegistered && asked >= FIRST_PERSON_ID
  // An id with no person gives undefined, which is not null either, so unknown askers count as
  // gone too.
  const isGone = [asker, asked].some((id) => world.people.get(id)?.destroyedAt !== null)
  if (!type || !isSomebody || isGone || asker === asked) throw refuse('用户不存在')
  if (isBlockBetween(world, asker, asked)) throw refuse('对方暂时不想收到你的申请')
  // Before the intimacy: nobody should collect points for what is impossible anyway.
  if (type.isUnique && cpOf(world, asker)) throw refuse('你已经有CP了', RefusalCode.hasCp)
  if (type.isUnique && cpOf(world, asked)) throw refuse('对方已经有CP了', RefusalCode.otherHasCp)
  // Exactly the minimum is enough.
  if (intimacyBetween(world, asker, asked) < type.minIntimacyVal) throw refuse('亲密值不足', RefusalCode.tooFar)
}

/**
 * Zero or less, because somebody can hold more relations than seats. The refusal carries the price
 * quote, so the app can offer a seat straight away.
 */
function checkHasSeat(world: World, id: number) {
  if (freeSeatsOf(world, id) <= 0)
    throw refuse('关系位满了，先到自己的主页解锁一个', RefusalCode.noSeat, { data: seatQuote(world, id) })
}

/**
 * Changes nothing, so the app can call it before a letter is written, and ask calls it again when
 * the letter is sent.
 */
export function checkMayAsk(world: World, pair: Bond['pair'], typeId: number) {
  checkPair(world, pair, typeId)
  // A pair that has parted, or whose letter failed, is apart, and a pair without a record has no
  // state. Both may ask.
  const state = world.bonds.get(unionIdOf(...pair))?.state
  if (state === 'bound') throw refuse('你们已经建立亲密关系了')
  if (state === 'asked') throw refuse('你们之间还有一封信在等待回应')
  if (isCp({ typeId })) {
    // A CP takes no seat, so seats can't limit these letters. This limits them to one waiting
    // letter per asker.
    if (askedBy(world, pair[0]).some(isCp)) throw refuse('你的CP申请还在等待回应')
  } else checkHasSeat(world, pair[0])
}

/**
 * Builds the chat message from the bond. Needs a bond that still has its letter, and a type that
 * exists.
 */
const letterOf = (bond: Readonly<Bond>, status: number) =>
  RelationLetter.whole({
    senderUid: bond.pair[0],
    recordId: bond.letter!.id,
    relationTypeId: bond.typeId,
    propId: bond.propId,
    relationName: relationTypeById(bond.typeId)!.name,
    status,
    expireTime: bond.since + DAY_MS,
    relationUnionId: bond.unionId,
    content: bond.letter!.content,
    reason: undefined,
    message: undefined,
    letterTitleImg: undefined,
    breakupDiamond: undefined,
    breakupTax: undefined,
  })

/** Sends the letter that asks for a relation, with its ring. Gives the id of the letter. */
export function ask(world: World, pair: Bond['pair'], typeId: number, propId: number, content: string): number {
  checkMayAsk(world, pair, typeId)
  // An unknown ring has no kind and is refused here as well. The type is known to exist, since
  // checkMayAsk has passed.
  if (allRings.find(({ look }) => look.id === propId)?.kind !== relationTypeById(typeId)!.propType)
    throw refuse('道具不适用')
  // After the checks above, so that what they refuse costs no ring.
  takeRing(world, pair[0], propId)
  const unionId = unionIdOf(...pair)
  // The record is about to be replaced, so the blessing of an earlier relation is carried over.
  const { blessing = 0 } = world.bonds.get(unionId) ?? {}
  // The message needs the letter's id and the letter needs the message's id. So messageId starts
  // empty, and the bond is stored once the message has been sent.
  const letter = { id: newId(world), messageId: '', content }
  const bond: Bond = { unionId, typeId, pair, state: 'asked', since: Date.now(), blessing, propId, letter }
  const messageId = sayFor(world, ...pair, 'intimacy_relation_invite', letterOf(bond, LetterStatus.waiting))
  putBond(world, { ...bond, letter: { ...letter, messageId } })
  // The same day that letterOf shows as the expiry time.
  later(world, DAY_MS, 'endLetter', { unionId, letterId: letter.id })
  const sent = { id: messageId, sender: pair[0], receiver: pair[1] }
  // A letter that answerWorryingLetter takes on gets no yes or no from the resident. It stays open
  // until it is answered otherwise or the day is over.
  if (isResident(world, pair[1]) && !answerWorryingLetter(world, sent, content))
    later(world, THINKING_MS, 'answerBond', { unionId, letterId: letter.id })
  return letter.id
}

type Outcome = Exclude<(typeof LetterStatus)[keyof typeof LetterStatus], 0>

/** Ends a letter that was answered or ran out, and tells both in their chat. A ring that was not taken goes back. */
function closeLetter(world: World, bond: Readonly<Bond>, status: Outcome, reason = '') {
  const { pair, unionId, typeId, propId } = bond
  const isAgreed = status === LetterStatus.agreed
  // Stored before anything else is looked up, so the letter no longer counts as open when agree
  // searches for others.
  putBond(world, { ...bond, state: isAgreed ? 'bound' : 'apart', since: Date.now() })
  if (!isAgreed) addRing(world, pair[0], propId)
  // Uses the bond as it was, with its old since, so the message keeps the expiry time it was sent
  // with.
  changeSaid(world, bond.letter!.messageId, 'intimacy_relation_invite', letterOf(bond, status))
  const result = RelationResult.whole({
    operatorUid: pair[1],
    recordId: bond.letter!.id,
    relationTypeId: typeId,
    relationName: relationTypeById(typeId)!.name,
    relationUnionId: unionId,
    propId,
    status,
    reason,
    content: undefined,
  })
  sayFor(world, pair[1], pair[0], 'intimacy_relation_invite_result', result)
}

/** The letter that waits for this person's answer. Refuses one that is closed. */
function findOpenLetter(world: World, asked: number, letterId: number): Readonly<Bond> {
  // The open bonds include letters this person sent. Comparing pair[1] keeps an asker from
  // answering their own.
  const bond = openBondsOf(world, asked).find(({ pair, letter }) => pair[1] === asked && letter?.id === letterId)
  if (!bond) throw refuse('这封信已经有结果了')
  return bond
}

export function agree(world: World, asked: number, letterId: number) {
  const bond = findOpenLetter(world, asked, letterId)
  // Up to a day has passed since the question: either may have blocked the other, found a CP or
  // left.
  checkPair(world, bond.pair, bond.typeId)
  // Only the one who was asked needs a seat now. The asker's has been held by the waiting letter.
  if (!isCp(bond)) checkHasSeat(world, asked)
  closeLetter(world, bond, LetterStatus.agreed)
  if (!isCp(bond)) return
  // Nobody has two CPs: all other letters about one end now, and their rings go back.
  for (const id of bond.pair) {
    // Covers letters sent and received by both people. The list is read anew for each, so a letter
    // closed in the first round is not closed again.
    for (const other of openBondsOf(world, id).filter(isCp)) closeLetter(world, other, LetterStatus.expired)
  }
}

/**
 * The pair is not checked again, so a letter can still be declined when the relation has become
 * impossible.
 */
export const decline = (world: World, asked: number, letterId: number, reason: string) =>
  closeLetter(world, findOpenLetter(world, asked, letterId), LetterStatus.rejected, reason)

/**
 * Deeds are not cancelled when a letter is answered. If letter 7 is declined and the same two open
 * letter 9, the deed for 7 finds id 9, gets null and leaves the new letter alone.
 */
const waiting = (world: World, { unionId, letterId }: Deeds['endLetter']) => {
  const bond = world.bonds.get(unionId)
  return bond?.state === 'asked' && bond.letter?.id === letterId ? bond : null
}

export const bondDeeds = {
  answerBond(world: World, about: Deeds['answerBond']) {
    const bond = waiting(world, about)
    // Null both when the letter is closed and when this resident stays silent. Neither does
    // anything.
    const answer = bond && answerToProposal(bond.pair[1])
    if (answer === 'yes') {
      const resident = bond!.pair[1]
      // Without this, agree would refuse a resident whose seats are full.
      if (freeSeatsOf(world, resident) <= 0) addSeat(world, resident)
      agree(world, resident, about.letterId)
    } else if (answer) decline(world, bond!.pair[1], about.letterId, answer.no)
  },

  endLetter(world: World, about: Deeds['endLetter']) {
    const bond = waiting(world, about)
    if (bond) closeLetter(world, bond, LetterStatus.expired)
  },
}
