/*
 * Tests the sound of a room against a test cloud, with a log of what the microphone did in place
 * of a real one. Most tests start from `seated`, then disturb the network, the seat or the audio
 * service. They compare three views: the log `voices`, the app's own `isMuted`, and `live.muted`,
 * which is what the cloud shows to others.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { tell } from '../../../cloud/rooms/liveRoom'
import { openTestRoom } from '../../../testing/openTestRoom'
import { find, provide } from '../../core/services'
import { SeatMute } from '../../models/roomKinds'
import { browserAudio } from '../../platform/audio'
import * as toasts from '../../ui/toast'
import { RoomController } from '../RoomController'

const MUTED = '/api/v1/room/mic/muted'

/**
 * Enters, sits down and waits for the open microphone, so that a test starts from a known end of
 * `voices`. `isShownMuted` asks the cloud and not the app.
 */
async function seated(...given: Parameters<typeof openTestRoom>) {
  const test = await openTestRoom(...given)
  const { live, me, voices } = test
  const room = await test.entered()
  await room.seats.takeMic()
  await expect.poll(() => voices.at(-1)).toBe('microphone open')
  return { ...test, ...room, room, isShownMuted: () => live.muted.has(me.id) }
}

test('who mutes themselves is silent at once, and shown so as soon as there is a network', async () => {
  const { audio, lose, voices, isShownMuted } = await seated()
  // Requests to this path fail until the returned function is called. Inside this test its name
  // hides the imported `find`.
  const find = lose(MUTED)
  audio.setMuted(true)
  // Checked without polling: the silence must not wait for any answer.
  expect([voices.at(-1), audio.isMuted.value]).toEqual(['microphone muted', true])
  find()
  await expect.poll(isShownMuted).toBe(true)
  expect([voices.at(-1), audio.isMuted.value]).toEqual(['microphone muted', true])
})

test.each([
  ['mutes themselves again', 'microphone muted'],
  ['leaves the seat', 'microphone closed'],
])('who %s before they were unmuted stays silent', async (then, expected) => {
  const { audio, seats, hold, voices, isShownMuted } = await seated()
  audio.setMuted(true)
  await expect.poll(() => seats.mySeat?.isMuted).toBe(true)
  // Holds back the answer, not the request: the cloud already shows the person as unmuted below,
  // while the app doesn't know that yet.
  const release = hold(MUTED)
  audio.setMuted(false)
  await expect.poll(isShownMuted).toBe(false)
  if (then === 'leaves the seat') await seats.leaveMic()
  else audio.setMuted(true)
  // Nothing may be logged from here on: the late answer must not open the microphone, not even for
  // a moment.
  const before = voices.length
  release()
  await expect.poll(() => isShownMuted() || !seats.mySeat).toBe(true)
  expect([voices.at(-1), voices.slice(before)]).toEqual([expected, []])
})

test('whom a manager mutes stays silent, also if they have opened the microphone before', async () => {
  const { audio, world, live, me, roomId, voices, isShownMuted } = await seated()
  // Muting and unmuting once leaves the person's own wish cleared, after the cloud has confirmed
  // it. A wish for an open microphone that lived on would outweigh the manager below.
  for (const isMuted of [true, false]) {
    audio.setMuted(isMuted)
    await expect.poll(isShownMuted).toBe(isMuted)
  }
  await expect.poll(() => voices.at(-1)).toBe('microphone open')
  // Changes the cloud's record as well as sending the message, since the room loaded anew further
  // down reads the record.
  live.muted.add(me.id)
  world.step(() => tell(world, live, 'room_mic_mute', SeatMute.of({ roomId, userId: me.id, muted: true })))
  await expect.poll(() => voices.at(-1)).toBe('microphone muted')
  // That nothing happens can't be polled for, so a wrong unmuting gets 300 ms to show itself.
  await new Promise((soon) => setTimeout(soon, 300))
  expect([voices.at(-1), isShownMuted()]).toEqual(['microphone muted', true])
  const anew = new RoomController(roomId, null) // the page is loaded anew
  onTestFinished(() => anew.dispose())
  await expect.poll(() => anew.seats.mySeat?.isMuted).toBe(true)
  expect(voices.at(-1)).not.toBe('microphone open')
})

test('who loads the page anew stays muted, and is heard on their next seat', async () => {
  const { room, audio, voices, isShownMuted } = await seated()
  audio.setMuted(true)
  await expect.poll(isShownMuted).toBe(true)
  // A server may tell the seats only to those inside.
  const { fetch } = globalThis
  // Only the first request for the seats is turned away; later ones get through, so the app has to
  // ask again.
  let isInside = false
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (address, more) => {
    if (isInside || !String(address).includes('/mic/list')) return fetch(address, more)
    isInside = true
    return Response.json({ status: 1, msg: 'not inside' })
  })
  const anew = new RoomController(room.id, null) // the page before it went without a word
  onTestFinished(() => anew.dispose())
  const { seats } = anew
  await expect.poll(() => seats.mySeat?.isMuted).toBe(true)
  // The first log entry is the opening in `seated`; loading anew must not add another.
  expect(voices.slice(1)).not.toContain('microphone open')
  await seats.leaveMic()
  await seats.takeMic()
  // Leaving by a tap ends the old mute, so the new seat starts with an open microphone.
  await expect.poll(() => voices.slice(-2)).toEqual(['microphone closed', 'microphone open'])
})

test('who is muted, leaves over a dead connection and comes back to their seat is still muted', async () => {
  const { audio, enter, live, me, voices, isShownMuted } = await seated()
  audio.setMuted(true)
  await expect.poll(isShownMuted).toBe(true)
  const service = find('ImConversationService')
  // Neither the group nor the seat hears of the leaving, so the cloud keeps the person seated.
  vi.spyOn(service, 'quitGroup').mockResolvedValue(undefined as never)
  const { fetch } = globalThis
  vi.spyOn(globalThis, 'fetch').mockImplementation((address, more) =>
    String(address).endsWith('/mic/down') ? Promise.reject(new TypeError('Failed to fetch')) : fetch(address, more),
  )
  find('RoomManager').leaveRoom()
  const before = voices.length
  enter()
  await expect.poll(() => find('RoomManager').room.value?.seats.mySeat).toBeTruthy()
  await new Promise((soon) => setTimeout(soon, 300))
  // The log must go straight from closed to muted: an 'open' in between would let others hear a
  // muted person.
  expect([live.isSeated(me.id), isShownMuted(), voices.slice(before)]).toEqual([
    true,
    true,
    ['microphone closed', 'microphone muted'],
  ])
})

test('whose microphone is gone stays seated and shown as silent, and opens it again', async () => {
  const { audio, audioEvents, live, me, voices, isShownMuted } = await seated()
  // Plays the event of a microphone that was unplugged; the service answers by muting the person
  // itself.
  audioEvents().onMicrophoneLost()
  await expect.poll(isShownMuted).toBe(true)
  expect([audio.isMuted.value, live.isSeated(me.id)]).toEqual([true, true])
  audio.setMuted(false)
  await expect.poll(() => audio.isMuted.value).toBe(false)
  expect(voices.at(-1)).toBe('microphone open')
})

test('where the browser carries no voices it says so, and who sits is shown as silent', async () => {
  const { entered, live, me } = await openTestRoom()
  // Replaced before entering, because the room looks the service up when it joins.
  provide('AudioService', browserAudio(''))
  const toast = vi.spyOn(toasts, 'showToast')
  const room = await entered()
  const why = ['这个浏览器不支持语音，可以打字聊天']
  await expect.poll(() => toast.mock.lastCall).toEqual(why)
  await room.seats.takeMic()
  await expect.poll(() => [room.audio.isMuted.value, live.muted.has(me.id)]).toEqual([true, true])
  // Cleared, so that the next poll proves that the tap to unmute gives the reason once more.
  toast.mockClear()
  room.audio.setMuted(false)
  await expect.poll(() => toast.mock.lastCall).toEqual(why)
  await expect.poll(() => live.muted.has(me.id)).toBe(true)
})

test('a room whose code for voices has not come sounds once it is there', async () => {
  const { entered, voices } = await openTestRoom()
  const { enter } = find('AudioService')
  provide('AudioService', { enter: vi.fn(enter).mockRejectedValueOnce(new TypeError('Failed to fetch')) })
  const { seats } = await entered()
  await seats.takeMic()
  await expect.poll(() => voices.at(-1)).toBe('microphone open')
})

test.each([
  ['once', 'microphone open', []],
  ['always', undefined, ['语音没有连上，请退出房间再进来']],
])('whom the voices refuse %s tries a new token, or reads that there are none', async (how, microphone, told) => {
  const { entered, voices, live, me } = await openTestRoom()
  const { enter } = find('AudioService')
  const tokens = new Set<string>()
  provide('AudioService', {
    async enter(room, events) {
      tokens.add(room.token)
      // A string as result means refusal. With 'once' only the first token is refused: as soon as
      // a second, different one is in the set, the real `enter` runs.
      return how === 'always' || tokens.size === 1 ? '1002033' : enter(room, events)
    },
  })
  const toast = vi.spyOn(toasts, 'showToast')
  const { seats } = await entered()
  await expect.poll(() => tokens.size).toBeGreaterThan(1)
  await seats.takeMic()
  await expect.poll(() => live.muted.has(me.id)).toBe(how === 'always')
  // Undefined for 'always': nobody got in, so nothing was ever logged.
  await expect.poll(() => voices.at(-1)).toBe(microphone)
  // The set folds repeated toasts into one, so this checks which texts appeared and not how often.
  expect([...new Set(toast.mock.calls.flat())]).toEqual(told)
})
