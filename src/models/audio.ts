import { list } from './fieldTypes'
import { flag, Model, map, maybe, text } from './Model'

/** What a window sends to the audio service when it enters a voice room. */
export class AudioHandshake extends Model('AudioHandshake', {
  channel: text,
  token: text,
  user: text,
  /** A random name for the window, until it closes. */
  peer: text,
  /** It reconnects to a room that it was in before. */
  is_back: flag,
}) {}

/** Somebody whose microphone is open: their stream and window. */
export class AudioSpeaker extends Model('AudioSpeaker', {
  stream: text,
  peer: text,
  /** Changes each time that they reconnect. */
  line: text,
  /** They record something else: until that ends the room hears nothing of them. */
  is_paused: flag,
}) {}

/** Who speaks in a room, and which windows may listen. Always the full lists. */
export class AudioState extends Model('AudioState', { speakers: list(AudioSpeaker), listeners: list(text) }) {}

/** What two windows send each other to connect. Without `body` the listener asks the speaker to start. */
export class AudioSignal extends Model('AudioSignal', {
  /** The other window: the receiver when sending, the sender when receiving. */
  peer: text,
  /** The id of this attempt to connect, chosen by the listener. Signals of earlier attempts are ignored. */
  call: text,
  body: maybe(map),
}) {}
