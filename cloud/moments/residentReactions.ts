import { answersTo, isQuestion } from '../messages/answersTo'
import { type DeedTable, later } from '../residents/later'
import { isResident, residentsFor } from '../residents/residents'
import { sayNew } from '../residents/sayNew'
import { noteWorry, sayWorry } from '../residents/worry'
import { seededRandom } from '../seededRandom'
import { inChinese, type Spoken } from '../spoken'
import type { World } from '../World'
import { COMMENT_ANSWERS, remarksOn } from './commentWords'
import type { Comment, Moment } from './records'
import { Square } from './Square'

// What residents do about moments: they like them, comment and answer.

declare module '../residents/later' {
  interface Deeds {
    likeMoment: { by: number; momentId: number }
    commentOnMoment: { by: number; momentId: number }
    answerComment: { commentId: number }
  }
}

const MINUTE_MS = 60_000
/** How often a resident answers a comment. */
const ANSWER_SHARE = 0.8

/** Call for each new moment: a few residents like it within a minute, and one comments. */
export function letResidentsReact(world: World, { id: momentId, by: author, text }: Readonly<Moment>) {
  const random = seededRandom(`heard ${momentId}`)
  const soon = () => (0.1 + 0.8 * random()) * MINUTE_MS
  const [first, ...others] = residentsFor(world, { id: author }, random).slice(0, random() < 0.5 ? 2 : 3)
  if (!first) return
  later(world, soon(), 'commentOnMoment', { by: first, momentId })
  if (noteWorry(world, author, momentId, text)) return
  for (const by of [first, ...others]) later(world, soon(), 'likeMoment', { by, momentId })
}

/** Call for each new comment: when it speaks to a resident, they often answer. If it worries them, one always does. */
export function letResidentReply(world: World, comment: Readonly<Comment>) {
  const random = seededRandom(`heard ${comment.id}`)
  const isCertain = noteWorry(world, comment.by, comment.momentId, comment.text)
  if (!isCertain && (!isResident(world, hearerOf(world, comment)) || random() > ANSWER_SHARE)) return
  later(world, (0.1 + 0.5 * random()) * MINUTE_MS, 'answerComment', { commentId: comment.id })
}

const hearerOf = (world: World, { to, momentId }: Readonly<Comment>) => to || world.moments.get(momentId)!.by

/** Who answers a comment that speaks to no resident: below the moments of its writer the same one who has commented on them. */
const witnessOf = (world: World, { id, by, momentId }: Readonly<Comment>) =>
  residentsFor(world, { id: by }, seededRandom(`heard ${momentId}`)).find((one) =>
    new Square(world).commentFor(one, id),
  )

export const momentDeeds: Partial<DeedTable> = {
  likeMoment(world, { by, momentId }) {
    const square = new Square(world)
    const moment = square.momentFor(by, momentId)
    // Its author may have written below it meanwhile.
    if (moment && !world.worries.has([moment.by, momentId])) square.like(moment, by, true)
  },

  commentOnMoment(world, { by, momentId }) {
    const square = new Square(world)
    const moment = square.momentFor(by, momentId)
    if (!moment) return
    const say = (text: Spoken) => void square.addComment(by, moment, text)
    if (sayWorry(world, moment.by, momentId, say)) return
    say(sayTo(world, moment.by, momentId, ...remarksOn(inChinese(moment.text))))
  },

  answerComment(world, { commentId }) {
    const square = new Square(world)
    const comment = world.comments.get(commentId)
    if (!comment) return
    const hearer = hearerOf(world, comment)
    const by = isResident(world, hearer) ? hearer : witnessOf(world, comment)
    if (!by || !square.commentFor(by, commentId)) return
    const say = (text: Spoken) => void square.addComment(by, comment, text)
    if (sayWorry(world, comment.by, comment.momentId, say) || by !== hearer) return
    say(sayTo(world, comment.by, commentId, ...answersToComment(world, by, comment.text)))
  },
}

/** A question is answered as in a chat; thanks fit whatever else somebody says about a moment. */
const answersToComment = (world: World, by: number, text: string): ReturnType<typeof answersTo> =>
  isQuestion(text) ? answersTo(text, world.people.get(by)!) : [COMMENT_ANSWERS, []]

const sayTo = (
  world: World,
  person: number,
  about: number,
  ...texts: [readonly Spoken[], others?: readonly Spoken[]]
) => sayNew(world, person, seededRandom(`said ${about}`), ...texts)
