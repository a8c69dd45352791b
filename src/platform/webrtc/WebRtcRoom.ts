import type { Socket } from 'socket.io-client'
import { AudioHello, AudioSignal } from '../../models/audio'
import type { AudioEvents, AudioRoom } from '../audio'
import { browserMicrophone } from '../microphone'
import { openSocket } from '../openSocket'
import { Hearing } from './Hearing'
import { OwnVoice } from './OwnVoice'
import { Speaking } from './Speaking'

const LEVELS_MS = 200

/**
 * Voices that go from window to window: one connection for each speaker and listener, and one way. The listener asks,
 * the speaker offers, so two offers never meet.
 */
export class WebRtcRoom implements AudioRoom {
  private streams: readonly string[] = []
  private wanted = new Set<string>()
  /** Of those, the ones whose speaker was asked, and has not offered yet. */
  private asked = new Set<string>()
  private heard = new Map<string, Hearing>()
  private listeners = new Map<string, Speaking>()
  private voice: OwnVoice | null = null
  private ownStream = ''
  private timer = setInterval(() => this.tellLevels(), LEVELS_MS)

  private constructor(
    private socket: Socket,
    private events: AudioEvents,
  ) {
    socket.on('connect', this.comeBack)
    socket.on('disconnect', () => events.onState(socket.active ? 'reconnecting' : 'ended'))
    socket.on('streams', this.takeStreams)
    socket.on('gone', this.forget)
    socket.on('signal', (words) => void this.takeSignal(AudioSignal.fromJson(words)).catch(() => {})) // of a window that has gone
  }

  /** Settles once the service has let this window in or refused it, however long the network is away. */
  static enter(url: string, room: { channel: string; token: string; userId: string }, events: AudioEvents) {
    const hello = AudioHello.of({ ...room, user: room.userId, peer: crypto.randomUUID() })
    const socket = openSocket(`${url}/audio`, hello.toJson())
    const opened = new WebRtcRoom(socket, events)
    return new Promise<AudioRoom | string>((settle) => {
      socket.once('streams', () => settle(opened))
      socket.once('disconnect', (reason) => {
        if (socket.active) return
        opened.leave()
        settle(reason)
      })
    })
  }

  async publish(stream: string) {
    if (this.ownStream === stream) return
    this.ownStream = stream
    const voice = await OwnVoice.open().catch((error) => {
      this.ownStream = ''
      throw error
    })
    if (this.ownStream !== stream || this.voice) return voice.close() // meanwhile the person stood up
    this.voice = voice
    voice.track.onended = () => {
      this.unpublish()
      this.events.onMicrophoneLost()
    }
    this.setMicMuted(browserMicrophone.isMuted)
    this.socket.emit('publish')
  }

  unpublish() {
    this.ownStream = ''
    if (!this.voice) return
    this.socket.emit('unpublish')
    this.voice.close()
    this.voice = null
    for (const way of this.listeners.values()) way.close()
    this.listeners.clear()
  }

  play(stream: string) {
    if (this.wanted.has(stream)) return
    this.wanted.add(stream)
    this.ask(stream)
  }

  stopPlaying(stream: string) {
    this.wanted.delete(stream)
    this.stopHearing(stream)
  }

  setMicMuted(isMuted: boolean) {
    browserMicrophone.isMuted = isMuted
    if (this.voice) this.voice.track.enabled = !isMuted
  }

  leave() {
    clearInterval(this.timer)
    this.unpublish()
    this.setMicMuted(false)
    for (const stream of [...this.wanted]) this.stopPlaying(stream)
    this.socket.disconnect()
  }

  /** After a cut the voices go on as they were; the service only has to know of them again. */
  private comeBack = () => {
    this.events.onState('connected')
    if (this.voice) this.socket.emit('publish')
    this.asked.clear()
    for (const stream of this.wanted) this.ask(stream)
  }

  private takeStreams = (now: readonly string[]) => {
    const before = this.streams
    this.streams = now.filter((stream) => stream !== this.ownStream)
    const added = this.streams.filter((stream) => !before.includes(stream))
    const deleted = before.filter((stream) => !this.streams.includes(stream))
    for (const stream of deleted) this.stopHearing(stream)
    if (added.length + deleted.length > 0) this.events.onStreams(added, deleted)
    for (const stream of added) this.ask(stream)
  }

  private ask(stream: string) {
    const isThere = this.streams.includes(stream) && this.wanted.has(stream)
    if (!isThere || this.heard.has(stream) || this.asked.has(stream)) return
    this.asked.add(stream)
    this.signal('', stream)
  }

  private stopHearing(stream: string) {
    this.asked.delete(stream)
    this.heard.get(stream)?.close()
    this.heard.delete(stream)
  }

  private signal = (peer: string, stream: string, body: object | null = null) =>
    this.socket.emit('signal', AudioSignal.of({ peer, stream, body: body as AudioSignal['body'] }).toJson())

  private async takeSignal({ peer, stream, body }: AudioSignal) {
    if (!body) return this.speakTo(peer)
    if (stream === this.ownStream) return this.listeners.get(peer)?.take(body)
    if (!this.wanted.has(stream)) return
    // An offer begins anew: the speaker has another microphone, or lost the way here.
    if (body.type === 'offer') this.listenTo(peer, stream)
    const hearing = this.heard.get(stream)
    if (hearing?.speaker === peer) await hearing.take(body)
  }

  private speakTo(listener: string) {
    if (!this.voice) return
    this.listeners.get(listener)?.close()
    const { ownStream } = this
    this.listeners.set(listener, new Speaking(this.voice.track, (body) => this.signal(listener, ownStream, body)))
  }

  /** Who has left hears nothing more. */
  private forget = (listener: string) => {
    this.listeners.get(listener)?.close()
    this.listeners.delete(listener)
  }

  private listenTo(speaker: string, stream: string) {
    this.stopHearing(stream)
    const answer = (body: object) => this.signal(speaker, stream, body)
    const begin = () => {
      this.stopHearing(stream)
      this.ask(stream)
    }
    this.heard.set(stream, new Hearing(speaker, answer, begin))
  }

  private tellLevels() {
    const levels = new Map([...this.heard].map(([stream, { level }]) => [stream, level]))
    if (this.voice) levels.set(this.ownStream, this.voice.level)
    if (levels.size > 0) this.events.onLevels(levels)
  }
}
