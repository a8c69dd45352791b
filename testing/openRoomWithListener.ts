/*
 * Lets the first of the room's other people enter the same channel as a second `WebRtcRoom`. Both
 * sides take their links from one `TestVoiceLinks`, so its connections, together with the person's
 * microphone track, tell what the listener hears.
 */
import { onTestFinished } from 'vitest'
import { provide } from '../src/core/services'
import type { AudioRoom } from '../src/platform/audio'
import { RoomMicrophone } from '../src/platform/webrtc/RoomMicrophone'
import { WebRtcRoom } from '../src/platform/webrtc/WebRtcRoom'
import { openTestRoom } from './openTestRoom'
import { TestMicrophone } from './TestMicrophone'
import { TestVoiceLinks } from './TestVoiceLinks'

/** A room in which somebody else listens: `isHeard` says whether the sound of the person's microphone reaches them. */
export async function openRoomWithListener(...given: Parameters<typeof openTestRoom>) {
  const test = await openTestRoom(...given)
  const { origin, live, me, others } = test
  const microphone = new TestMicrophone()
  microphone.install()
  const links = new TestVoiceLinks()
  let own: RoomMicrophone | null = null
  // The simulated links know nothing of a muted or ended track, so a `RoomMicrophone` is opened
  // instead and kept in `own` for `isHeard`.
  const ownLinks = { ...links.linksOf(me.id), openMicrophone: async () => (own = await RoomMicrophone.open()) }
  provide('AudioService', { enter: (room, events) => WebRtcRoom.enter(origin, room, events, ownLinks) })

  const listener = others[0]!
  live.tokens.set(listener, 'known')
  const { signal } = new AbortController()
  const entry = { channel: live.channel, token: 'known', userId: String(listener), stream: 'other', signal }
  // Streams may be announced while `enter` is still under way, so playing them waits for the room.
  const onStreams = (added: readonly string[]) =>
    void entering.then((room) => added.forEach((stream) => void (room as AudioRoom).play(stream)))
  const events = { onStreams, onLevels() {}, onState() {}, onMicrophoneLost() {}, onMicrophoneRefused() {} }
  const entering = WebRtcRoom.enter(origin, entry, events, links.linksOf(listener))
  const ears = (await entering) as AudioRoom
  onTestFinished(() => ears.leave())
  return {
    ...test,
    microphone,
    // A connection alone is not enough: with `enabled` false the result is false though the link
    // stands. `own` is null until the microphone opens, and is read only once a connection from
    // the person exists.
    isHeard: () => links.heardBy(listener).includes(me.id) && own!.track.enabled && own!.track.readyState === 'live',
  }
}
