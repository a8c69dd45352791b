import { expect, test, vi } from 'vitest'
import { GRACE_MS } from '../../../cloud/messages/Groups'
import { issueToken } from '../../../cloud/people/account'
import { addPerson, type Person } from '../../../cloud/people/people'
import { liveRoom } from '../../../cloud/rooms/liveRoom'
import { createRoom } from '../../../cloud/rooms/records'
import { openProxy } from '../../../testing/openProxy'
import { speedUpTime } from '../../../testing/speedUpTime'
import { startTestCloud } from '../../../testing/startTestCloud'
import { TestVoiceLinks } from '../../../testing/TestVoiceLinks'
import type { AudioService } from '../../platform/audio'
import { MemoryBox } from '../../platform/KeyValueBox'
import { WebRtcRoom } from '../../platform/webrtc/WebRtcRoom'

/** `SEED=5 npx vitest run voices` tries another sequence. */
const SEED = Number(process.env.SEED) || 1
const STEPS = 200
/** From when all connections are back until everybody hears whom they should. */
const HEARD_AGAIN_MS = 10_000

/** Numbers from 0, the same for the same seed. */
function drawFrom(seed: number) {
  let last = seed
  return (below: number) => {
    last = (last * 48271) % 2147483647
    return last % below
  }
}

const pass = (ms: number) => new Promise((done) => setTimeout(done, ms))

/** `ms` are those in which this process had a turn: on a busy machine it waits for longer. */
async function comesTrue(isTrue: () => boolean, ms: number) {
  for (let left = ms / 20; !isTrue() && left > 0; left--) await pass(20)
  return isTrue()
}

/** Four people in a room of their own, each with an app and a connection of its own to the cloud. */
async function gather() {
  const { world, origin } = await startTestCloud()
  const links = new TestVoiceLinks()
  const register = (number: number) => addPerson(world, { phone: `1880000000${number}`, isRegistered: true })
  const people = world.step(() => [1, 2, 3, 4].map(register))!
  const roomId = world.step(() => createRoom(world, people[0]!.id, '四个人', 'mic'))!
  const live = liveRoom(world, roomId)
  speedUpTime()

  const stored = new Map(people.map(({ id }) => [id, new MemoryBox()]))
  async function openPhone(person: Readonly<Person>) {
    const connection = await openProxy(() => Number(new URL(origin).port))
    const url = `http://127.0.0.1:${connection.port}`
    const audio: AudioService = {
      enter: (room, events) => WebRtcRoom.enter(url, room, events, links.linksOf(person.id)),
    }
    vi.resetModules()
    const { openRoomPhone } = await import('../../../testing/openRoomPhone')
    const { setStorage } = await import('../../core/LocalStore')
    const { isConnected, enter, logout } = openRoomPhone(
      url,
      world.step(() => issueToken(world, person))!,
      audio,
      stored.get(person.id),
    )
    let room = enter(roomId)
    return {
      connection,
      isConnected,
      seats: () => room.seats,
      leave: () => room.dispose(),
      isInside: () => !room.isClosed,
      enter: () => void (room.isClosed && (room = enter(roomId))),
      /** Without a word to anybody. */
      end() {
        connection.break()
        links.cut(person.id)
        setStorage(new MemoryBox()) // what the phone has stored stays as it is
        room.dispose()
        logout()
        connection.close()
      },
    }
  }
  const phones: Awaited<ReturnType<typeof openPhone>>[] = []
  for (const person of people) phones.push(await openPhone(person))

  // Who wanted to stand up while they were cut off stays on their seat, muted: their connections may stand, and are silent.
  const isMuted = (id: number) => live.muted.has(id)
  const others = (me: Readonly<Person>) =>
    people.filter(({ id }) => id !== me.id && live.isSeated(id) && !isMuted(id)).map(({ id }) => id)
  return {
    links,
    live,
    people,
    phones,
    openPhone,
    isKnownWhoLeft: () => people.every(({ id }, at) => phones[at]!.isInside() || !live.inside.has(id)),
    shouldHear: () => people.map((me) => (live.inside.has(me.id) ? others(me) : [])),
    hears: () => people.map(({ id }) => links.heardBy(id).filter((speaker) => !isMuted(speaker))),
  }
}

test(`everybody is heard again, whoever was cut off, came, sat down or loaded the page anew: seed ${SEED}`, async () => {
  const { links, live, people, phones, openPhone, isKnownWhoLeft, shouldHear, hears } = await gather()
  const steps = {
    cutConnection: (at: number) => phones[at]!.connection.break(),
    cutAll(at: number) {
      steps.cutConnection(at)
      links.cut(people[at]!.id)
    },
    fallSilent(at: number) {
      phones[at]!.connection.break('silent')
      links.cut(people[at]!.id)
    },
    mend: (at: number) => phones[at]!.connection.mend(),
    /** As after a new start of the cloud: whoever is cut off from then on needs a new token. */
    forgetToken: (at: number) => void live.tokens.delete(people[at]!.id),
    sit: (at: number) => void phones[at]!.seats().takeMic(),
    stand: (at: number) => void phones[at]!.seats().leaveMic(),
    leave: (at: number) => phones[at]!.leave(),
    enter: (at: number) => phones[at]!.enter(),
    async reload(at: number) {
      phones[at]!.end()
      phones[at] = await openPhone(people[at]!)
    },
  }
  // Most of the time most people are there, sit and have a network.
  const often = ['mend', 'mend', 'enter', 'enter', 'sit', 'sit', 'sit'] as const
  const kinds = [...(Object.keys(steps) as (keyof typeof steps)[]), ...often]

  const draw = drawFrom(SEED)
  const log: string[] = []
  for (let step = 1; step <= STEPS; step++) {
    const [kind, at] = [kinds[draw(kinds.length)]!, draw(people.length)]
    log.push(`${kind} ${at}`)
    await steps[kind](at)
    await pass(draw(8) === 0 ? 4000 : 100)
    if (step % 20 > 0) continue
    for (const { connection } of phones) connection.mend()
    await comesTrue(() => phones.every(({ isConnected }) => isConnected.value), 10_000)
    // Who left while their connection was cut may come back for a while.
    await comesTrue(isKnownWhoLeft, GRACE_MS)
    const isHeard = await comesTrue(() => shouldHear().join('|') === hears().join('|'), HEARD_AGAIN_MS)
    if (!isHeard) expect(hears(), log.join(', ')).toEqual(shouldHear())
  }
  for (const phone of phones) phone.end()
})
