import { Model, map, maybe, text } from './Model'

/** What a window says of itself when it joins the voices of a room. It keeps `peer` while it is there. */
export class AudioHello extends Model('AudioHello', { channel: text, token: text, user: text, peer: text }) {}

/** What two windows tell each other until they hear each other. Without `body` it asks for the stream. */
export class AudioSignal extends Model('AudioSignal', {
  /** The other window: whom it is for on the way out, whom it is from on the way in. */
  peer: text,
  stream: text,
  body: maybe(map),
}) {}
