/*
 * Carries a relation from the letter that asks to end it to its outcome. The open letter lives in
 * the bond itself, as its release, and a bond has one at most. Sending it plans a deed for a day
 * later, and for a resident usually an earlier one that agrees. A person's answer and both deeds
 * end in closeLetter, which clears the release, so whichever comes first decides and the rest find
 * nothing to do.
 */
import { LetterStatus, RelationLetter, RelationResult } from '../../src/models/relationLetters'
import { answerWorryingLetter } from '../messages/residentAnswers'
import { changeSaid, sayFor } from '../messages/say'
import { type Deeds, later } from '../residents/later'
import { isResident } from '../residents/residents'
import { refuse } from '../server/http'
import { DAY_MS } from '../time'
import { newId, type World } from '../World'
import { setIntimacy } from './addIntimacy'
import { type Bond, bondsOf, openBondsOf, partnerIn, putBond } from './bonds'
import { relationTypeById } from './relationTypes'
import { addRing } from './rings'

// Ending a relation: one of the two sends a letter that asks for it, and the other answers.

declare module '../residents/later' {
  interface Deeds {
    agreeToPart: { unionId: string; letterId: number }
    endRelease: { unionId: string; letterId: number }
  }
}

const THINKING_MS = 4000

/**
 * Builds the letter from the bond, so it needs one whose release is still set.
 */
const letterOf = ({ release, typeId, unionId, propId }: Readonly<Bond>, status: number) =>
  RelationLetter.of({
    senderUid: release!.by,
    recordId: release!.id,
    relationTypeId: typeId,
    relationName: relationTypeById(typeId)!.name,
    relationUnionId: unionId,
    propId,
    status,
    content: release!.content,
  })

/** Sends the letter by which somebody wants to end a relation. Gives its id. */
export function askToPart(world: World, by: number, unionId: string, content: string): number {
  const bond = bondsOf(world, by).find((one) => one.unionId === unionId)
  if (!bond) throw refuse('这个小窝已经不在了')
  if (bond.release) throw refuse('你们之间还有一封信在等待回应')
  // The letter shows its own id, so that is made before sending, while the id of the message is
  // known only afterwards. The bond is stored once both are there.
  const asked: Bond = { ...bond, release: { id: newId(world), by, messageId: '', content } }
  const partner = partnerIn(bond, by)
  const messageId = sayFor(world, by, partner, 'intimacy_relation_destroy', letterOf(asked, LetterStatus.waiting))
  putBond(world, { ...asked, release: { ...asked.release!, messageId } })
  const about = { unionId, letterId: asked.release!.id }
  later(world, DAY_MS, 'endRelease', about)
  const sent = { id: messageId, sender: by, receiver: partner }
  // A resident agrees after a few seconds, unless the letter was a worrying one and got its own
  // answer. Then no yes is planned, and the letter runs out after a day.
  if (isResident(world, partner) && !answerWorryingLetter(world, sent, content))
    later(world, THINKING_MS, 'agreeToPart', about)
  return about.letterId
}

function closeLetter(world: World, bond: Readonly<Bond>, status: number) {
  const { id, by, messageId } = bond.release!
  const isOver = status === LetterStatus.agreed
  // Takes the bond as it was, with its release: the old message is rewritten with the new status
  // before the letter is cleared.
  changeSaid(world, messageId, 'intimacy_relation_destroy', letterOf(bond, status))
  // After a no or an expiry the state and the start time stay untouched. Only an agreed letter
  // sets the two apart and takes their intimacy to 0.
  putBond(world, { ...bond, release: null, ...(isOver && { state: 'apart', since: Date.now() }) })
  if (isOver) setIntimacy(world, ...bond.pair, 0)
  const partner = partnerIn(bond, by)
  const result = RelationResult.of({
    operatorUid: partner,
    recordId: id,
    relationTypeId: bond.typeId,
    relationName: relationTypeById(bond.typeId)!.name,
    relationUnionId: bond.unionId,
    status,
  })
  sayFor(world, partner, by, 'intimacy_relation_destroy_result', result)
}

/** Answers such a letter. */
export function answerRelease(world: World, person: number, letterId: number, isAgreed: boolean) {
  // Looks among the person's own bonds and leaves out letters they wrote themselves. A letter that
  // is already closed isn't found either, so a second answer is refused.
  const bond = bondsOf(world, person).find(({ release }) => release?.id === letterId && release.by !== person)
  if (!bond) throw refuse('这封信已经有结果了')
  closeLetter(world, bond, isAgreed ? LetterStatus.agreed : LetterStatus.rejected)
}

/** For a deleted account: ends its relations, and the letters that ask for one. */
export function endAllRelations(world: World, person: number) {
  for (const bond of bondsOf(world, person))
    putBond(world, { ...bond, release: null, state: 'apart', since: Date.now() })
  // Questions that are still open are closed as well, and the ring goes back to the first of the
  // pair, the one who asked.
  for (const bond of openBondsOf(world, person)) {
    putBond(world, { ...bond, state: 'apart', since: Date.now() })
    addRing(world, bond.pair[0], bond.propId)
  }
}

/**
 * Gives the bond only while this very letter is open. If a letter was refused and another sent
 * within the day, the first one's deed meets a different id and leaves the new letter alone.
 */
const waiting = (world: World, { unionId, letterId }: Deeds['endRelease']) => {
  const bond = world.bonds.get(unionId)
  return bond?.release?.id === letterId ? bond : null
}

export const partingDeeds = {
  agreeToPart(world: World, about: Deeds['agreeToPart']) {
    const bond = waiting(world, about)
    if (bond) closeLetter(world, bond, LetterStatus.agreed)
  },
  endRelease(world: World, about: Deeds['endRelease']) {
    const bond = waiting(world, about)
    if (!bond) return
    // Who has deleted their account can't answer: the other would be held until all of it is forgotten.
    const isGone = world.people.get(partnerIn(bond, bond.release!.by))?.destroyedAt !== null
    // Somebody who has no record at all counts as gone too, because undefined is not null.
    closeLetter(world, bond, isGone ? LetterStatus.agreed : LetterStatus.expired)
  },
}
