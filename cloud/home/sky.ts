/*
 * Serves the balloons: people pick letters, send up their own and answer those they were given. A
 * pick leaves a row in `balloonReaders`, which keeps the letter from coming again and is also what
 * a reply needs to be accepted. Sending stores a letter and plans `answerBalloon` deeds, through
 * which residents answer it a little later. Replies of people and of residents both end in
 * `answerLetter`, which writes into the chat and raises the author's `heard`. The daily counts in
 * `balloonDays` set the limits and the price of the next balloon.
 */
import {
  BalloonConfigModel,
  BalloonRefusal,
  HomeBalloonModel,
  LONGEST_BALLOON,
  LONGEST_BALLOON_ANSWER,
} from '../../src/models/balloon'
import { AccessoryText, SayHiKind } from '../../src/models/chatKinds'
import { int, text } from '../../src/models/Model'
import { textDisplayLength } from '../../src/models/textDisplayLength'
import { letResidentAnswer } from '../messages/residentAnswers'
import { sayFor } from '../messages/say'
import { moveDiamonds } from '../money/moveDiamonds'
import { type Person, userInfoOf } from '../people/people'
import { later } from '../residents/later'
import { residentsFor } from '../residents/residents'
import { sayNew } from '../residents/sayNew'
import { noteWorry, sayWorry } from '../residents/worry'
import { seededRandom } from '../seededRandom'
import { answer, type CloudModule, refuse } from '../server/http'
import type { Spoken } from '../spoken'
import { newId, type World } from '../World'
import { BALLOON_ANSWERS } from './balloonWords'
import {
  addToToday,
  canAnswer,
  isUnderDailyLimit,
  letterFor,
  priceOfNext,
  seedLetters,
  todayOf,
  writeLetter,
} from './letters'

// The sky of the home tab: people send up balloons with letters, read those of others, and answer.

declare module '../residents/later' {
  interface Deeds {
    answerBalloon: { by: number; letter: number }
  }
}

const MINUTE_MS = 60_000
/** The date of a sign-up is not stored: up to this level somebody counts as new. */
const NEW_LEVELS = 3

/**
 * The limit is measured in display length, at twice `most`: a `most` of 10 allows 20. Callers trim
 * first, so words of blanks alone arrive empty and are refused.
 */
const isWritten = (words: string, most: number) => words !== '' && textDisplayLength(words) <= 2 * most

/** A letter, with what its reader is shown of the author. */
function letterModelOf(world: World, id: number): HomeBalloonModel {
  const { by, text: content, audio, seconds } = world.balloonLetters.get(id)!
  const author = world.people.get(by)!
  return HomeBalloonModel.whole({
    ...userInfoOf(author),
    balloonId: id,
    content,
    audio,
    audioDuration: seconds,
    isNewUser: author.level <= NEW_LEVELS,
  })
}

/** Puts the answer into the chat of both, and counts it for the author of the letter. */
function answerLetter(world: World, from: number, id: number, words: string) {
  // The letter must exist: both callers look it up before they get here.
  const { by: author } = world.balloonLetters.get(id)!
  const said = sayFor(
    world,
    from,
    author,
    'accessory_text',
    AccessoryText.of({
      text: words,
      type: SayHiKind.balloon,
      leftCornerIcon: 'assets/icons/im/corner_balloon_left.png',
      rightCornerIcon: 'assets/icons/im/corner_balloon_right.png',
    }),
  )
  // An answer is no greeting to a stranger: it takes nothing from the day's greetings.
  world.writings.put([from, author], true)
  addToToday(world, author, 'heard')
  // Needs the id of the message just said, so it can't come before `sayFor`.
  letResidentAnswer(world, { id: said, sender: from, receiver: author })
}

export const sky: CloudModule = {
  tables: ['balloonLetters', 'balloonReaders', 'balloonDays'],
  seed: seedLetters,

  serve(api, world) {
    const pick = (me: Readonly<Person>, isSpokenFirst = false) => {
      if (!isUnderDailyLimit(world, me, 'picked')) {
        return refuse('今天的信已经读完啦，明天再来看看吧', BalloonRefusal.noPicksLeft)
      }
      // A new letter is written only when `letterFor` finds nothing unread. Null is left for when
      // no resident is there to write one either.
      const id = letterFor(world, me, isSpokenFirst) ?? writeLetter(world, me)
      if (id === null) {
        return refuse('天空里暂时没有新的信，升起一个热气球等等看吧', BalloonRefusal.nothingInTheSky)
      }
      // Nothing is recorded or counted until a letter is found, so a refused pick uses up none of
      // the day's picks.
      world.balloonReaders.put([me.id, id], true)
      addToToday(world, me.id, 'picked')
      return answer(letterModelOf(world, id))
    }
    api.draw('/v1/balloon/recommend', {}, (me) => pick(me))
    api.draw('/v1/balloon/official', {}, (me) => pick(me, true))

    api.get('/v1/user/balloon', {}, (me) =>
      answer(BalloonConfigModel.whole({ replyNum: todayOf(world, me.id).heard, diamondSpent: priceOfNext(world, me) })),
    )

    api.post('/v1/balloon/create', { content: text }, (me, { content }) => {
      if (!isWritten(content.trim(), LONGEST_BALLOON)) return refuse('写点什么再升空吧～')
      if (!isUnderDailyLimit(world, me, 'sent'))
        return refuse('今天的热气球都升空啦，明天再来吧', BalloonRefusal.tooManyBalloons)
      // Must come before `addToToday`: the price depends on `sent`, which is still 0 for the first
      // balloon of the day. Counted first, that one would cost 10 instead of nothing.
      moveDiamonds(world, me.id, -priceOfNext(world, me), 'balloon')
      const letter = newId(world)
      world.balloonLetters.put(letter, { by: me.id, text: content.trim(), audio: '', seconds: 0 })
      addToToday(world, me.id, 'sent')
      // Seeded by the letter's id, so the choice of residents, their number and their delays
      // follow from the letter.
      const random = seededRandom(`balloon ${letter}`)
      const readers = residentsFor(world, me, random).slice(0, random() < 0.5 ? 2 : 3)
      // `find` stops at the first resident for whom `noteWorry` holds. That one then answers
      // alone, in place of the two or three.
      const worried = readers.find((by) => noteWorry(world, me.id, by, content))
      for (const [at, by] of (worried ? [worried] : readers).entries()) {
        // Spaces the answers out: the first comes after 12 to 21 seconds, the second after 30 to
        // 39, the third after 48 to 57. The ranges don't overlap, so the order holds.
        later(world, (0.2 + 0.3 * at + 0.15 * random()) * MINUTE_MS, 'answerBalloon', { by, letter })
      }
      return answer()
    })

    api.post('/v1/balloon/reply', { id: int, content: text }, (me, { id, content }) => {
      const letter = world.balloonLetters.get(id)
      // Ids come from the app, so a letter that this person never picked is refused like one that
      // is gone.
      const isGiven = world.balloonReaders.has([me.id, id])
      if (!letter || !isGiven || !canAnswer(world, me.id, letter.by)) return refuse('这封信已经飘远了')
      if (!isWritten(content.trim(), LONGEST_BALLOON_ANSWER)) return refuse('写点什么再升空吧～')
      if (!isUnderDailyLimit(world, me, 'answered')) {
        return refuse('今天的回信次数用完啦，明天再来吧', BalloonRefusal.tooManyAnswers)
      }
      // Counted only after every check has passed. Answers of residents don't come through here,
      // so this limit doesn't touch them.
      addToToday(world, me.id, 'answered')
      answerLetter(world, me.id, id, content.trim())
      return answer()
    })

    // The app asks for a letter when somebody opens their messages. None is sent: the home tab has enough.
    api.post('/v1/balloon/push', {}, () => answer())
  },

  deeds: {
    answerBalloon(world, { by, letter }) {
      const author = world.balloonLetters.get(letter)?.by
      // Checked again because time has passed since the deed was planned: the author may have left
      // or blocked this resident meanwhile.
      if (!author || !canAnswer(world, by, author)) return
      world.balloonReaders.put([by, letter], true)
      const say = (text: Spoken) => answerLetter(world, by, letter, text)
      // An answer to a worry takes the place of the usual one, so the author never gets both from
      // one deed.
      if (sayWorry(world, author, by, say)) return
      say(sayNew(world, author, seededRandom(`answer ${letter} ${by}`), BALLOON_ANSWERS))
    },
  },
}
