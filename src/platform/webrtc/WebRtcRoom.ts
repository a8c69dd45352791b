import type { Socket } from 'socket.io-client'
import { AudioHandshake, AudioSignal, AudioState } from '../../models/audio'
import type { AudioEvents, AudioRoom, RoomToEnter } from '../audio'
import { keepAsWanted } from '../keepAsWanted'
import { browserMicrophone, type WantedMicrophone } from '../microphone'
import { openSocket, reviveSocket } from '../openSocket'
import { Call } from './Call'
import { Pauses } from './Pauses'
import { type OpenMicrophone, type SignalBody, type VoiceLink, type VoiceLinks, webRtcLinks } from './VoiceLinks'

const LEVELS_MS = 200
const CHECK_MS = 500
/** More than there are seats: an answer may come when its call was given up. */
const MOST_ENDED = 20

/**
 * A voice room over WebRTC. Each speaker has one connection to each listener, and it carries sound in that direction
 * only. The service sends the full list of speakers whenever it changes. Twice a second the listener calls every
 * speaker who should be heard and isn't: so a lost signal or a restart on the other side needs no handling of its own.
 */
export class WebRtcRoom implements AudioRoom {
  private state: AudioState = AudioState.none
  private wanted = new Set<string>()
  /** Connections to those whom this window hears, by stream. */
  private calls = new Map<string, Call>()
  /** The latest calls that were given up or ended. */
  private endedCalls: readonly Call[] = []
  private pace = { answerMs: 0 }
  /** Connections to those who hear this window, by the name of their window (`peer`). */
  private listeners = new Map<string, { call: string; link: VoiceLink }>()
  private pauses = new Pauses()
  private microphone: OpenMicrophone | null = null
  private isToldPaused = false
  private wantedMicrophone: WantedMicrophone = 'closed'
  private timers = [
    setInterval(() => this.tellLevels(), LEVELS_MS),
    setInterval(() => void this.callMissing(), CHECK_MS),
  ]

  private constructor(
    private socket: Socket,
    private peer: string,
    private ownStream: string,
    private events: AudioEvents,
    private links: VoiceLinks,
  ) {
    socket.on('connect', () => {
      events.onState('connected')
      this.tellMicrophone()
    })
    socket.on('disconnect', () => {
      if (!socket.active) this.takeState(AudioState.none)
      events.onState(socket.active ? 'reconnecting' : 'ended')
    })
    socket.on('expired', () => events.onState('expired'))
    socket.on('state', (now) => this.takeState(AudioState.fromJson(now)))
    // It fails for signals from a window that has closed.
    socket.on('signal', (words) => void this.takeSignal(AudioSignal.fromJson(words)).catch(() => {}))
  }

  /** Settles once the service has let this window in or refused it. Without a network it waits. */
  static enter(url: string, room: RoomToEnter, events: AudioEvents, links = webRtcLinks) {
    const { channel, token, userId, stream, signal } = room
    const handshake = AudioHandshake.of({ channel, token, user: userId, peer: crypto.randomUUID() })
    let isBack = false
    const socket = openSocket(`${url}/audio`, (give) => give(handshake.with({ isBack }).toJson()))
    const opened = new WebRtcRoom(socket, handshake.peer, stream, events, links)
    return new Promise<AudioRoom | string>((settle) => {
      const end = (reason: string) => {
        opened.leave()
        settle(reason)
      }
      const giveUp = () => end('given up')
      const onDisconnect = (reason: string) => {
        if (!socket.active) end(reason)
      }
      signal.addEventListener('abort', giveUp)
      socket.on('disconnect', onDisconnect)
      socket.once('state', () => {
        isBack = true
        signal.removeEventListener('abort', giveUp)
        socket.off('disconnect', onDisconnect)
        settle(opened)
      })
    })
  }

  setMicrophone(wanted: WantedMicrophone) {
    if (wanted === this.wantedMicrophone) return // a room that is left late must not silence the next one
    this.wantedMicrophone = wanted
    browserMicrophone.setWantedByRoom(wanted)
    this.switchMicrophone()
  }

  private switchMicrophone = keepAsWanted(() => {
    if (this.wantedMicrophone === 'closed') this.closeMicrophone()
    return this.wantedMicrophone === 'open' && !this.microphone ? this.openMicrophone() : null
  })

  private async openMicrophone() {
    try {
      this.microphone = await this.links.openMicrophone()
      this.microphone.onLost = () => this.giveUpMicrophone(this.events.onMicrophoneLost)
      this.tellMicrophone()
    } catch (error) {
      this.giveUpMicrophone(() => this.events.onMicrophoneRefused(error))
    }
  }

  // Trying on and on would ask the person again and again.
  private giveUpMicrophone(tell: () => void) {
    this.closeMicrophone()
    if (this.wantedMicrophone !== 'open') return
    this.setMicrophone('muted')
    tell()
  }

  private closeMicrophone() {
    if (!this.microphone) return
    this.microphone.close()
    this.microphone = null
    this.tellMicrophone()
    for (const listener of [...this.listeners.keys()]) this.closeListener(listener)
    // They ask again because the person sat down again, and not by themselves.
    this.pauses.end()
  }

  play(stream: string) {
    this.wanted.add(stream)
    void this.callMissing()
  }

  stopPlaying(stream: string) {
    this.wanted.delete(stream)
    this.endCall(stream)
  }

  reconnect() {
    // By itself the socket may wait for seconds before it tries again.
    void reviveSocket(this.socket)
  }

  leave() {
    for (const timer of this.timers) clearInterval(timer)
    this.pauses.end()
    this.setMicrophone('closed')
    for (const stream of [...this.wanted]) this.stopPlaying(stream)
    this.socket.disconnect()
  }

  private takeState(now: AudioState) {
    const streamsOf = ({ speakers }: AudioState) =>
      speakers.flatMap(({ peer, stream }) => (peer === this.peer ? [] : stream))
    const [before, after] = [streamsOf(this.state), streamsOf(now)]
    this.state = now
    for (const listener of [...this.listeners.keys()])
      if (!now.listeners.includes(listener)) this.closeListener(listener)
    const added = after.filter((stream) => !before.includes(stream))
    const deleted = before.filter((stream) => !after.includes(stream))
    for (const stream of deleted) this.endCall(stream)
    if (added.length + deleted.length > 0) this.events.onStreams(added, deleted)
    void this.callMissing()
  }

  /** Calls every speaker who should be heard and isn't. */
  private async callMissing() {
    await Promise.all([...this.calls.values()].map((call) => call.checkPackets()))
    const { connected, id } = this.socket
    if (!connected) return
    for (const speaker of this.state.speakers) {
      const { stream, peer } = speaker
      if (peer === this.peer || !this.wanted.has(stream) || this.calls.get(stream)?.isAlive(speaker, id)) continue
      this.endCall(stream)
      this.calls.set(stream, new Call(speaker, id, this.links, this.signal, this.pace))
    }
  }

  private endCall(stream: string) {
    const call = this.calls.get(stream)
    if (!call) return
    call.close()
    this.calls.delete(stream)
    this.endedCalls = [...this.endedCalls.slice(1 - MOST_ENDED), call]
  }

  private closeListener(listener: string) {
    this.listeners.get(listener)?.link.close()
    this.listeners.delete(listener)
  }

  private tellMicrophone = () => {
    this.isToldPaused = this.microphone?.isPaused ?? false
    this.socket.emit('microphone', this.microphone !== null, this.isToldPaused)
  }

  /** Dropped while the socket is down: afterwards the listener calls again anyway. */
  private signal = (call: string, { peer }: { peer: string }, body: SignalBody | null) => {
    if (this.socket.connected) this.socket.emit('signal', AudioSignal.whole({ peer, call, body }).toJson())
  }

  private async takeSignal({ peer, call, body }: AudioSignal) {
    if (!body) return this.pauses.run(peer, () => this.connectListener(peer, call))
    const speaking = this.listeners.get(peer)
    if (speaking?.call === call) return speaking.link.take(body)
    this.endedCalls.find(({ id }) => id === call)?.noteAnswer()
    await [...this.calls.values()].find(({ id }) => id === call)?.take(body)
  }

  private connectListener(peer: string, call: string) {
    if (!this.microphone || !this.state.listeners.includes(peer)) return
    this.closeListener(peer)
    const link = this.links.speak(this.microphone, (body) => this.signal(call, { peer }, body))
    this.listeners.set(peer, { call, link })
  }

  private tellLevels() {
    const paused = this.state.speakers.filter(({ isPaused }) => isPaused).map(({ stream }) => stream)
    const levels = new Map(
      [...this.calls].map(([stream, { level }]) => [stream, paused.includes(stream) ? null : level]),
    )
    if (this.microphone) {
      const { isPaused, level } = this.microphone
      if (isPaused !== this.isToldPaused) this.tellMicrophone()
      levels.set(this.ownStream, isPaused ? null : level)
    }
    if (levels.size > 0) this.events.onLevels(levels)
  }
}
