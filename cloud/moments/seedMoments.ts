/*
 * Plays a made-up past into a world: posts first, then the likes, remarks and answers they lead
 * to. Planning writes nothing yet. Each event waits in Past with its time, and pass runs the
 * earliest one next, while running events may plan more. All choices come from one seeded row of
 * random numbers, so one draw more or less changes those after it.
 */
import { ServiceAccount } from '../../src/models/im'
import { markRead } from '../messages/conversations'
import { livedInId, nuisanceIds, partnerId, residentIds } from '../people/seededPeople'
import { photoAddress, photoSize } from '../pictures/photos'
import { seededRandom } from '../seededRandom'
import { shuffled } from '../shuffled'
import { inChinese } from '../spoken'
import { DAY_MS, daysAgo } from '../time'
import type { World } from '../World'
import { CHATTER, COMMENT_ANSWERS, HIDDEN, MOMENT_REMARKS, PICTURE_REMARKS, SIGNS_AFTER } from './commentWords'
import { DIARY, FOUGHT_OVER, LOVED, POSTS, type Post } from './postWords'
import type { Moment, Written } from './records'
import { Square } from './Square'

/** Runs events in the order of their time, also those that other events have led to. */
class Past {
  private readonly waiting: { at: number; happen: () => void }[] = []

  plan(at: number, happen: () => void) {
    // Equal times keep the order of planning: with 10, 20, 20 and 30 waiting, another 20 goes in
    // at index 3. If nothing is earlier, -1 + 1 puts it first.
    const before = this.waiting.findLastIndex((other) => other.at <= at)
    this.waiting.splice(before + 1, 0, { at, happen })
  }

  pass() {
    for (let next = this.waiting.shift(); next; next = this.waiting.shift()) next.happen()
  }
}

/** Fills the square with moments, comments and likes of the past weeks. */
export function seedMoments(world: World) {
  const random = seededRandom('moments')
  const square = new Square(world)
  const past = new Past()
  const oneOf = <T>(all: readonly T[]) => all[Math.floor(random() * all.length)]!
  // Most reactions come soon.
  const soonAfter = (at: number, within = 3 * DAY_MS) => at + random() ** 3 * Math.min(within, Date.now() - at)

  const say = (by: number, to: Written, text: string, at: number, hear?: (said: Written) => void) =>
    past.plan(at, () => {
      const said = square.addComment(by, to, text, { at })
      beLiked(said, 0.06)
      hear?.(said)
    })
  const beLiked = (written: Written, share: number) => {
    for (const fan of residentIds) {
      if (fan === written.by || random() > share) continue
      // The cube pulls reactions close to the post: a draw of 0.5 gives 0.125 of three days, or
      // nine hours. For a younger post its age is the limit, so no like lies in the future.
      const at = soonAfter(written.at)
      past.plan(at, () => square.like(written, fan, true, at))
    }
  }

  const tell = (post: Post, by: number, at: number) =>
    past.plan(at, () => {
      const { texts, photos } = post
      const text = texts.join('\n')
      const seedOf = (nth: number) => `${inChinese(text)}${nth}`
      const pictures = photos.map((scene, nth) => ({ url: photoAddress(scene, seedOf(nth)), ...photoSize }))
      const moment = square.publish({ by, at, text, pictures })
      beLiked(moment, 0.3)

      const answers = shuffled(COMMENT_ANSWERS, random)
      const fitting = new Set(photos.flatMap((scene) => PICTURE_REMARKS[scene] ?? []))
      const remarks = shuffled([...fitting, ...MOMENT_REMARKS], random)
      const guests = residentIds.filter((id) => id !== by)
      const count = post === LOVED ? 200 : Math.floor(random() * 6)
      for (let nth = 0; nth < count; nth++) {
        // Once all remarks are used they start again with the next sign: with 50 remarks, comment
        // 130 is remark 30 with sign 2. SIGNS_AFTER needs an entry for each round that 200
        // comments take.
        const words = remarks[nth % remarks.length]! + SIGNS_AFTER[Math.floor(nth / remarks.length)]!
        say(oneOf(guests), moment, words, soonAfter(at), (remark) => {
          // Taking answers out of the pile keeps the author from using one twice below a moment.
          // When it is empty, remarks stay unanswered.
          const answer = random() < 0.35 && answers.pop()
          if (answer) say(by, remark, answer, soonAfter(remark.at, DAY_MS / 2))
        })
      }
      if (post === FOUGHT_OVER) {
        square.addComment(nuisanceIds[0]!, moment, HIDDEN, { at, isHidden: true })
        quarrel(past, square, moment, oneOf(guests))
      }
    })

  for (const [at, post] of DIARY.entries()) tell(post, livedInId, daysAgo((DIARY.length - at) * 9 - random()))
  const others = residentIds.slice(1)
  for (const [at, post] of POSTS.entries()) tell(post, others[at % others.length]!, daysAgo(random() * 40))
  // Has to come before markRead, as the comments and likes don't exist until the events run.
  past.pass()

  // Who signs in for the first time has no unread notices.
  for (const reader of [livedInId, partnerId]) markRead(world, reader, ServiceAccount.interactions)
}

/** A long thread: two people who can't stop. */
function quarrel(past: Past, square: Square, moment: Readonly<Moment>, rival: number) {
  let last: Written = moment
  CHATTER.forEach((words, nth) => {
    const at = moment.at + (nth + 1) * 40_000
    past.plan(at, () => {
      // Each line answers the one before, the rival beginning. This reads last when the event
      // runs, not when it is planned, so it relies on Past keeping the order of time.
      last = square.addComment(nth % 2 ? moment.by : rival, last, words, { at })
    })
  })
}
