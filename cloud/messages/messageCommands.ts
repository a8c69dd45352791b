/*
 * Provides two commands that write chat messages for trying out the app. `message` sends one
 * message, whose content comes from `samples` for chat kinds and from `plain` for the others.
 * `longChat` fills a conversation with numbered, backdated texts. Both find people with `personBy`
 * and write through the functions of `say`.
 */
import { isChatCmd } from '../../src/models/chatKinds'
import { ElementType, ImImage, type ImMessage, ImSound } from '../../src/models/im'
import { personBy } from '../people/peopleCommands'
import { voiceSeconds } from '../people/recordedVoices'
import { photoAddress, photoSize } from '../pictures/photos'
import { type Command, numberIn } from '../server/commands'
import { CHAT_FILLERS } from './chatWords'
import { anyRoom, samples } from './sampleMessages'
import { sayAnythingFor, sayFor } from './say'

// Commands that write messages, to see how they look.

const plain: Readonly<Record<string, (words: string) => Partial<ImMessage>>> = {
  text: (words) => ({ data: words || '在吗？' }),
  image: () => ({
    elementType: ElementType.image,
    image: ImImage.whole({ url: photoAddress('sea', String(Math.random())), ...photoSize }),
  }),
  sound: () => {
    // The same name goes into the address and into `voiceSeconds`, so that the stated duration
    // belongs to this recording.
    const name = String(Date.now())
    const sound = ImSound.whole({ url: `cloud:/voices/${name}.wav`, duration: voiceSeconds(name) })
    return { elementType: ElementType.sound, sound }
  },
  /** A kind that this version of the app does not know. */
  unknown: () => ({ elementType: ElementType.custom, data: '{"cmd":"from_a_later_version"}' }),
}

const all = [...Object.keys(plain), ...Object.keys(samples)]

/** Sends one message of any kind. */
export const message: Command = {
  usage: `message FROM TO KIND      somebody writes somebody: ${all.join(', ')}; after "text" come the words`,
  run({ world }, [from, to, kind = 'text', ...words]) {
    const pair = { from: personBy(world, from), to: personBy(world, to), room: anyRoom(world) }
    const { id: sender } = pair.from
    const { id: receiver } = pair.to
    // Chat kinds are tried first. `Object.hasOwn` then keeps inherited names such as "toString"
    // from passing as a kind, and the rest ends in an error that lists the choices.
    if (isChatCmd(kind)) sayFor(world, sender, receiver, kind, samples[kind](pair))
    else if (Object.hasOwn(plain, kind)) sayAnythingFor(world, sender, receiver, plain[kind]!(words.join(' ')))
    else throw new Error(`write one of ${all.join(', ')}`)
    return `${pair.from.nickname} wrote to ${pair.to.nickname}`
  },
}

const MINUTE_MS = 60_000

/** Fills a chat, to see how it does after years. */
export const longChat: Command = {
  usage: 'long-chat ONE OTHER COUNT   two people have written to each other for a long time',
  run({ world }, [one, other, count]) {
    const [first, second] = [personBy(world, one).id, personBy(world, other).id]
    const total = count ? numberIn(count) : 1000
    let data = ''
    for (let at = 1; at <= total; at++) {
      // Odd numbers are written by the first person, even ones by the second, so the two take
      // turns.
      const [from, to] = at % 2 ? [first, second] : [second, first]
      data = `${at} ${CHAT_FILLERS[at % CHAT_FILLERS.length]}`
      // Messages lie a minute apart and the last one is from now: with a total of 1000, the first
      // is 999 minutes old. They are written oldest first, so their order in the chat agrees with
      // their times.
      sayAnythingFor(world, from, to, { data, time: Date.now() - (total - at) * MINUTE_MS })
    }
    return `the newest of ${total} messages: ${data}`
  },
}
