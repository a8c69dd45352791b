/*
 * Checks that hearing a room depends on being inside it, not on having a token or knowing the
 * names in use. A signed-in person connects to the voices first, then joins the room's group and
 * quits it again, while a resident's voice records who calls it.
 */
import { expect, onTestFinished, test } from 'vitest'
import { find } from '../../src/core/services'
import { AudioSignal } from '../../src/models/audio'
import { WebRtcRoom } from '../../src/platform/webrtc/WebRtcRoom'
import { fetchRoomToken } from '../../src/room/roomApi'
import { startTestCloud } from '../../testing/startTestCloud'
import { TestVoiceLinks } from '../../testing/TestVoiceLinks'
import { liveRoom } from './live'

test('only who is inside a room hears it, whatever they know of it', async () => {
  const { world, origin, signIn, user } = await startTestCloud()
  const room = liveRoom(world, world.rooms.keys()[0]!)
  const speaker = room.seats.find((id) => id !== null)!
  const me = await signIn()
  onTestFinished(find('ImManager').login(me.id, user.accessToken!))
  const { channelName, token } = (await fetchRoomToken(room.id)).data!.rtcConfig!

  const asked: string[] = []
  // The resident needs no window: `join` counts their microphone as open, and their seat makes
  // them heard.
  const voice = world.voices!.join(room, speaker, { state() {}, signal: ({ peer }) => void asked.push(peer) })
  const streams = new Set<string>()
  const entered = await WebRtcRoom.enter(
    origin,
    { channel: channelName, token, userId: String(me.id), stream: 'own', signal: new AbortController().signal },
    {
      onStreams(added, deleted) {
        for (const stream of added) streams.add(stream)
        // Streams are taken out again too, so the set shows who can be heard now, not who ever
        // was.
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
  // The name is made as `Voices` makes it, from the ids of room and person.
  entered.play(`${room.id}_${speaker}`)
  expect([...streams]).toEqual([])

  const service = find('ImConversationService')
  await service.joinGroup(channelName)
  await expect.poll(() => asked.length).toBeGreaterThan(0) // it calls until it hears somebody
  expect([...streams]).toContain(`${room.id}_${speaker}`)

  await service.quitGroup(channelName)
  // Leaving the group is enough: the socket stays connected and is told that nobody speaks.
  await expect.poll(() => [...streams]).toEqual([])
  const before = asked.length
  world.voices!.pass(asked[0]!, AudioSignal.of({ peer: voice, call: 'again' }))
  expect(asked).toHaveLength(before)
})
