/*
 * Runs a real `WebRtcRoom` against a local socket service whose only speaker answers every signal
 * late. The links are replaced, so no WebRTC is needed: the test watches whether an answer ever
 * reaches a call that is still held.
 */
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { Server } from 'socket.io'
import { expect, onTestFinished, test } from 'vitest'
import { speedUpTime } from '../../../testing/speedUpTime'
import { TestVoiceLinks } from '../../../testing/TestVoiceLinks'
import { AudioSignal, AudioState } from '../../models/audio'
import type { VoiceLinks } from './VoiceLinks'
import { WebRtcRoom } from './WebRtcRoom'

/**
 * Longer than the 5000 ms a call is first given, so the first one is given up before its answer.
 * That late answer sets the pace to about 6000 ms, the next call may wait up to 12,000, and its
 * answer comes in time.
 */
const ANSWER_MS = 6000

/** A voice room with one speaker, whose answers take long. */
async function startSlowRoom() {
  const site = createServer()
  const service = new Server(site, { path: '/messages' })
  service.of('/audio').on('connection', (socket) => {
    const speaker = { peer: 'speaker', stream: 'voice', line: '1', is_paused: false }
    socket.emit('state', AudioState.fromJson({ speakers: [speaker], listeners: [] }).toJson())
    socket.on('alive', (answer) => answer())
    socket.on('signal', (words) => {
      const { call } = AudioSignal.fromJson(words)
      // The offer needs no `sdp`, as the replaced link accepts any body. The call's id has to be
      // returned, since the room finds the call by it.
      const offer = AudioSignal.of({ peer: 'speaker', call, body: { type: 'offer' } })
      setTimeout(() => socket.emit('signal', offer.toJson()), ANSWER_MS)
    })
  })
  // Port 0 lets the system choose a free one.
  await new Promise<void>((ready) => site.listen(0, ready))
  onTestFinished(() => service.close())
  return `http://localhost:${(site.address() as AddressInfo).port}`
}

test('a speaker whose answers take long is heard all the same', async () => {
  const url = await startSlowRoom()
  speedUpTime()
  let packets = 0
  const links: VoiceLinks = {
    ...new TestVoiceLinks().linksOf(1),
    // `Call` makes this link only when it takes an answer, so `packets` stays 0 until then.
    // Afterwards each count is higher than the last, which keeps the call alive.
    hear: () => ({ level: 0, take: async () => void packets++, countPackets: async () => packets++, close() {} }),
  }
  const room = await WebRtcRoom.enter(
    url,
    { channel: 'room', token: '', userId: '1', stream: 'own', signal: new AbortController().signal },
    {
      onStreams: () => {},
      onLevels: () => {},
      onState: () => {},
      onMicrophoneLost: () => {},
      onMicrophoneRefused: () => {},
    },
    links,
  )
  // `enter` gives the reason as a text when the room was not entered.
  if (typeof room === 'string') throw new Error(room)
  onTestFinished(() => room.leave())
  room.play('voice')
  await expect.poll(() => packets).toBeGreaterThan(0)
})
