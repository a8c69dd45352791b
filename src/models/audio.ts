import { list } from './kinds'
import { flag, Model, map, maybe, text } from './Model'

/** What a window says of itself when it joins the voices of a room. */
export class AudioHello extends Model('AudioHello', {
  channel: text,
  token: text,
  user: text,
  /** The window's own name, as long as it is there. */
  peer: text,
  /** It was inside before, and only its line was cut. */
  is_back: flag,
}) {}

/** Somebody who is heard: by which stream, and from which window. `line` is another each time that theirs is back. */
export class AudioSpeaker extends Model('AudioSpeaker', { stream: text, peer: text, line: text }) {}

/** Who is heard in a room now, and which windows may hear them. It is always told whole. */
export class AudioState extends Model('AudioState', { speakers: list(AudioSpeaker), listeners: list(text) }) {}

/** What two windows tell each other until one hears the other. Without `body` the listener asks for the voice. */
export class AudioSignal extends Model('AudioSignal', {
  /** The other window: whom it is for on the way out, whom it is from on the way in. */
  peer: text,
  /** One attempt to hear somebody: the listener names it, and what belongs to an earlier one is dropped. */
  call: text,
  body: maybe(map),
}) {}
