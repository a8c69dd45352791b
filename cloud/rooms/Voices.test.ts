/*
 * Tests who hears whom in a room, against a cloud started for each test. Most windows are
 * `WebRtcRoom` clients whose links are replaced by `TestVoiceLinks`, which can tell who is heard
 * by whom. Where a test must see what arrives, it joins `Voices` directly with its own listener.
 * Limits on time are tested by replacing `Date.now`.
 */
import { io } from 'socket.io-client'
import { expect, onTestFinished, test, vi } from 'vitest'
import { find } from '../../src/core/services'
import { AudioHandshake, AudioSignal } from '../../src/models/audio'
import type { AudioRoom } from '../../src/platform/audio'
import { WebRtcRoom } from '../../src/platform/webrtc/WebRtcRoom'
import { fetchRoomToken } from '../../src/room/roomApi'
import { startLimit } from '../../testing/startLimit'
import { startTestCloud } from '../../testing/startTestCloud'
import { TestVoiceLinks } from '../../testing/TestVoiceLinks'
import { addPerson } from '../people/people'
import { liveRoom } from './liveRoom'

test('only who is inside a room hears it, whatever they know of it', async () => {
  const { world, origin, signIn, user } = await startTestCloud()
  const room = liveRoom(world, world.rooms.keys()[0]!)
  // A voice is heard only while its person sits, so the test needs a resident who has a seat from
  // the start.
  const speaker = room.seats.find((id) => id !== null)!
  const me = await signIn()
  onTestFinished(find('ImManager').login(me.id, user.accessToken!))
  const { channelName, token } = (await fetchRoomToken(room.id)).data!.rtcConfig!

  const asked: string[] = []
  // `pass` replaces the peer of a signal by its sender, so `asked` collects the ids of the windows
  // that call this resident.
  const voice = world.voices!.join(room, speaker, { state() {}, signal: ({ peer }) => void asked.push(peer) })
  const streams = new Set<string>()
  const entered = await WebRtcRoom.enter(
    origin,
    { channel: channelName, token, userId: String(me.id), stream: 'own', signal: new AbortController().signal },
    {
      onStreams(added, deleted) {
        for (const stream of added) streams.add(stream)
        for (const stream of deleted) streams.delete(stream)
      },
      onLevels() {},
      onState() {},
      onMicrophoneLost() {},
      onMicrophoneRefused() {},
    },
    new TestVoiceLinks().linksOf(me.id),
  )
  if (typeof entered === 'string') throw new Error(entered)
  onTestFinished(() => entered.leave())
  // Asks for the stream by its right name before joining the group. The token alone lets the
  // window connect, but it is told of no speakers yet.
  entered.play(`${room.id}_${speaker}`)
  expect([...streams]).toEqual([])

  const service = find('ImConversationService')
  await service.joinGroup(channelName)
  await expect.poll(() => asked.length).toBeGreaterThan(0) // it calls until it hears somebody
  expect([...streams]).toContain(`${room.id}_${speaker}`)

  await service.quitGroup(channelName)
  await expect.poll(() => [...streams]).toEqual([])
  const before = asked.length
  // Sends as the window that has just left, with the right id of the speaker. `pass` runs at once
  // and drops it because the sender is no longer here, so the count can be compared without
  // waiting.
  world.voices!.pass(asked[0]!, AudioSignal.of({ peer: voice, call: 'again' }))
  expect(asked).toHaveLength(before)
})

/** A room with three people inside, the first on a seat. `enter` connects one of them; they hear whoever speaks. */
async function openVoices() {
  const { world, origin } = await startTestCloud()
  const room = liveRoom(world, world.rooms.keys()[0]!)
  const links = new TestVoiceLinks()
  const people = world.step(() => [1, 2, 3].map((at) => addPerson(world, { phone: `1880000000${at}` }).id))!
  for (const id of people) {
    room.inside.add(id)
    // `Voices` compares this with the part of a token before its first dot. The entries below send
    // the same word without a dot, so they are let in without fetching a token.
    room.tokens.set(id, 'known')
  }
  room.sit(people[0]!, 8)
  const enter = async (userId: number, onState = (_: string) => {}) => {
    const { signal } = new AbortController()
    const entry = {
      channel: room.channel,
      token: 'known',
      userId: String(userId),
      stream: `${room.id}_${userId}`,
      signal,
    }
    // Some may speak already, and are told before one is inside.
    const onStreams = (added: readonly string[]) =>
      void entering.then((room) => added.forEach((name) => void (room as AudioRoom).play(name)))
    const events = { onStreams, onLevels() {}, onState, onMicrophoneLost() {}, onMicrophoneRefused() {} }
    // `onStreams` waits for this promise, so a speaker named during the entry is played as soon as
    // the room is there.
    const entering = WebRtcRoom.enter(origin, entry, events, links.linksOf(userId))
    const entered = (await entering) as AudioRoom
    onTestFinished(() => entered.leave?.()) // a text: refused
    return entered
  }
  return { world, origin, room, links, people, enter }
}

test('who stands up and sits down again, time after time, is heard at once each time', async () => {
  const { links, people, enter } = await openVoices()
  const [speaker, listener] = people as [number, number]
  await enter(listener)
  const voice = await enter(speaker)
  // Six openings stay well below the 30 in ten seconds that `Voices` admits, and closing is not
  // counted.
  for (let time = 1; time <= 6; time++) {
    voice.setMicrophone('open')
    const isLate = startLimit(3000)
    await expect.poll(() => links.heardBy(listener)).toContain(speaker)
    expect(isLate()).toBe(false)
    voice.setMicrophone('closed')
    // Wait for silence before the next round, or the check for the speaker could pass on the voice
    // of the round before.
    await expect.poll(() => links.heardBy(listener)).not.toContain(speaker)
  }
})

test('who comes too often hears the room later, unless they have gone on in another window', async () => {
  const { links, people, enter } = await openVoices()
  const [speaker, listener] = people as [number, number]
  ;(await enter(speaker)).setMicrophone('open')
  // Taken before the spy is set, or the replacement would call itself without end.
  const { now } = Date
  let aheadMs = 0
  // Only the clock jumps. Timers still run in real time, so a waiting window tries again after a
  // real second and then finds that the minute has passed.
  vi.spyOn(Date, 'now').mockImplementation(() => now() + aheadMs)
  const passMinute = () => void (aheadMs += 60_000)
  async function comeTooOften() {
    // Uses up the 20 new windows that one person may open in a room per minute. The next one has
    // to wait.
    for (let time = 1; time <= 20; time++) (await enter(listener)).leave()
    const states: string[] = []
    void enter(listener, (state) => void states.push(state))
    // The waiting window counts as connected, since its socket stays open, but it has not been
    // told of any speaker.
    await expect.poll(() => states).toEqual(['connected'])
    expect(links.heardBy(listener)).toEqual([])
    passMinute()
    return states
  }
  await comeTooOften()
  await expect.poll(() => links.heardBy(listener)).toEqual([speaker])

  // The window let in at the end of the first round counts in the current minute, so the second
  // round starts in a fresh one.
  passMinute()
  const states = await comeTooOften()
  // The newer window wins in either order. If the waiting one got in first, it is replaced; if
  // not, its next try finds a window with a later handshake and it is disconnected.
  await enter(listener)
  await expect.poll(() => states).toEqual(['connected', 'ended'])
  await expect.poll(() => links.heardBy(listener)).toEqual([speaker])
})

test('nobody can flood another window, nor a whole room', async () => {
  const { world, origin, room, people } = await openVoices()
  const [foe, mei] = people
  const heard: AudioSignal[] = []
  let states = 0
  const ears = { state: () => void states++, signal: (words: AudioSignal) => void heard.push(words) }
  const peer = world.voices!.join(room, mei!, ears)
  const handshake = AudioHandshake.of({ channel: room.channel, token: 'known', user: String(foe), peer: 'foe' })
  // A bare socket, so that nothing in the client holds back what is sent.
  const socket = io(`${origin}/audio`, { path: '/messages', transports: ['websocket'], auth: handshake.toJson() })
  onTestFinished(() => void socket.disconnect())
  // The first state comes after the handlers for signals and the microphone are set. Resetting the
  // count then leaves out the changes caused by joining.
  await new Promise((done) => socket.once('state', done))
  states = 0
  vi.spyOn(Date, 'now').mockReturnValue(Date.now()) // however long it takes, it is without a pause
  const send = (call: string, body: object | null) => socket.emit('signal', { peer, call, body })
  // Far above the 20,000 characters that a signal may have, so it is dropped before it counts
  // towards any limit.
  send('large', { sdp: 'x'.repeat(900_000) })
  for (let time = 0; time < 1000; time++) {
    send(`${time}`, null)
    send(`${time}`, { candidate: 'x' })
    socket.emit('microphone', time % 2 === 0)
  }
  // Messages of one socket arrive in order, so this reply means that the whole flood has been
  // handled.
  await socket.emitWithAck('alive')
  expect(heard.some(({ call }) => call === 'large')).toBe(false)
  expect(heard.filter(({ body }) => !body).length).toBeLessThan(50)
  // Both kinds share a limit of 300, which 150 rounds use up. Of those, 150 signals with a body
  // and 30 calls get through, 180 in all.
  expect(heard.length).toBeLessThan(500)
  // 30 openings are admitted, each followed by a closing, which makes 60 changes. After that the
  // microphone stays closed, and closing it again tells nobody.
  expect(states).toBeLessThan(100)
})
