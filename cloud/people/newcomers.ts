/*
 * Keeps the greetings that people prepare for newcomers and has a resident greet whoever is new. A
 * row in `hellos` means that its owner is told of newcomers by `tellOfNewcomer`; the routes edit
 * it through `changeHello`, which removes the row once neither text nor voice is left. A new voice
 * starts in review, and the `approveHello` deed approves it later. Apart from that,
 * `letResidentGreet` schedules the `greetNewcomer` deed, in which a resident writes to the
 * newcomer.
 */
import { NewUserNotice } from '../../src/models/chatKinds'
import { ServiceAccount } from '../../src/models/im'
import { int, text } from '../../src/models/Model'
import { HELLO_APPROVED, HELLO_IN_REVIEW, NewcomerHiModel } from '../../src/models/newcomers'
import { textDisplayLength } from '../../src/models/textDisplayLength'
import { isOwnVoice, REVIEW_MS } from '../home/ownVoice'
import { setPresence } from '../messages/presence'
import { messageOf, sayFrom } from '../messages/say'
import { sendChatMessage } from '../messages/sendChatMessage'
import { later } from '../residents/later'
import { residentsFor } from '../residents/residents'
import { sayNew } from '../residents/sayNew'
import { seededRandom } from '../seededRandom'
import { answer, type CloudModule, refuse } from '../server/http'
import { spoken, spokenTexts } from '../spoken'
import type { Table } from '../store/Table'
import type { World } from '../World'
import { type Person, userInfoOf } from './people'
import { voiceSeconds } from './recordedVoices'
import { livedInId, partnerId } from './seededPeople'

// Greetings that people prepare for newcomers, as text or voice; who has one is told of each newcomer.

declare module '../World' {
  interface World {
    /** The greeting that somebody has for newcomers, by the person. */
    hellos: Table<ReturnType<NewcomerHiModel['toJson']>>
  }
}

declare module '../residents/later' {
  // Waiting deeds are kept in saved worlds, so their names and fields can't change without losing
  // touch with those already waiting.
  interface Deeds {
    /** `host`: whose it is, as saved worlds call them. */
    approveHello: { host: number; url: string }
    greetNewcomer: { to: number }
  }
}

/** The greeting of the lived-in account and its partner. */
const OWN_HELLO = spoken(
  '欢迎来到Lumiq！想找人聊聊的话，我在。',
  'Welcome to Lumiq! If you feel like talking, I’m here.',
  'Lumiqへようこそ！話したくなったら、いつでもどうぞ。',
)

/** What residents write to newcomers. */
const HELLOS = spokenTexts({
  '嗨，欢迎来！第一天不用急，想聊什么都可以找我': [
    'Hi, and welcome! No rush on your first day. You can talk to me about anything',
    'やっほー、ようこそ！初日はのんびりでいいよ。話したくなったら、何でもどうぞ',
  ],
  '你好呀，看到你刚来，来打个招呼。今天过得怎么样？': [
    'Hello! I saw you’ve just arrived, so I came to say hi. How was your day?',
    'こんにちは！来たばかりみたいだから、ごあいさつに。今日はどんな一日だった？',
  ],
  '欢迎新朋友！这里晚上最热闹，先跟我聊两句热热身？': [
    'Welcome! It gets lively here at night. Warm up with a little chat?',
    'ようこそ！ここは夜がにぎやかだよ。まずは私と少しおしゃべりしない？',
  ],
  '嗨～ 我在这里住了挺久了，有什么想知道的就问我': [
    'Hi! I’ve been here for a while. Ask me anything',
    'やあ！ここにはけっこう長くいるから、わからないことは何でも聞いてね',
  ],
})

const LONGEST_HELLO = 200
const SHORTEST_VOICE_S = 5

/**
 * Somebody without a greeting gets a model made from an empty object, so callers needn't check for
 * a missing row.
 */
const helloOf = (world: World, person: number) => NewcomerHiModel.fromJson(world.hellos.get(person) ?? {})

/** Who has no greeting left is no longer told of newcomers. */
function changeHello(world: World, person: number, changes: Partial<NewcomerHiModel>) {
  // Merges into what is there: deleting the voice of somebody who also has a text keeps the row
  // and the text.
  const hello = helloOf(world, person).with(changes)
  if (hello.audioMsg || hello.textMsg) world.hellos.put(person, hello.toJson())
  else world.hellos.remove(person)
}

/** Tells everybody who has a greeting for newcomers of a new one. */
export function tellOfNewcomer(world: World, person: Readonly<Person>) {
  // Built before the loop, whose own `person` hides the newcomer: inside it the name means who is
  // told.
  const notice = NewUserNotice.whole({ newUser: userInfoOf(person) })
  for (const person of world.hellos.keys()) sayFrom(world, ServiceAccount.newcomers, person, 'new_user_notice', notice)
}

/** Call when somebody has signed up: a resident says hello to them within a minute. */
export const letResidentGreet = (world: World, to: number) =>
  later(world, (15 + 25 * Math.random()) * 1000, 'greetNewcomer', { to })

export const newcomers: CloudModule = {
  tables: ['hellos'],

  seed(world) {
    const name = 'hello'
    const hello = NewcomerHiModel.whole({
      audioMsg: `cloud:/voices/${name}.wav`,
      audioMsgStatus: HELLO_APPROVED,
      audioMsgDuration: voiceSeconds(name),
      textMsg: OWN_HELLO,
    })
    for (const person of [livedInId, partnerId]) world.hellos.put(person, hello.toJson())
  },

  serve(api, world) {
    api.get('/v1/user/hello/conf/info', {}, (me) => answer(helloOf(world, me.id)))

    api.post('/v1/user/hello/text/set', { text_msg: text }, (me, { textMsg }) => {
      // Allows a display length of up to 400, measured before trimming, so spaces at the ends
      // count too.
      if (textDisplayLength(textMsg) > 2 * LONGEST_HELLO) return refuse('输入内容超长')
      changeHello(world, me.id, { textMsg: textMsg.trim() })
      return answer()
    })

    const voice = { audio_msg: text, audio_msg_duration: int }
    api.post('/v1/user/hello/audio/set', voice, (me, { audioMsg, audioMsgDuration }) => {
      if (!isOwnVoice(world, me.id, audioMsg, audioMsgDuration, SHORTEST_VOICE_S)) return refuse('这段声音无法使用')
      changeHello(world, me.id, { audioMsg, audioMsgDuration, audioMsgStatus: HELLO_IN_REVIEW })
      // The deed carries the url, so it can tell whether this recording is still the one in use
      // when it comes due.
      later(world, REVIEW_MS, 'approveHello', { host: me.id, url: audioMsg })
      return answer()
    })

    api.post('/v1/user/hello/audio/delete', {}, (me) => {
      changeHello(world, me.id, { audioMsg: '', audioMsgDuration: 0, audioMsgStatus: 0 })
      return answer()
    })
  },

  deeds: {
    greetNewcomer(world, { to }) {
      // Seeding with the newcomer's id ties the choice of resident and words to that id instead of
      // to chance at each run.
      const random = seededRandom(`hello ${to}`)
      const by = residentsFor(world, { id: to }, random)[0]
      // A missing person gives undefined, which is also `!== null`, so this stops for the unknown
      // as well as for the deleted.
      if (!by || world.people.get(to)?.destroyedAt !== null) return
      setPresence(world, by, true)
      sendChatMessage(world, messageOf(world, by, to, { data: sayNew(world, to, random, HELLOS) }))
    },

    approveHello(world, { host: person, url }) {
      // If voice A was replaced by B during the review, A's deed finds B here and does nothing; B
      // waits for its own.
      if (helloOf(world, person).audioMsg === url) changeHello(world, person, { audioMsgStatus: HELLO_APPROVED })
    },
  },
}
