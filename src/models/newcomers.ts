import { int, Model, text } from './Model'

// Values of `audio_msg_status`.
export const HELLO_IN_REVIEW = 1
export const HELLO_APPROVED = 2

/** What somebody says to newcomers: in their voice, in writing, or both. */
export class NewcomerHiModel extends Model('NewcomerHiModel', {
  audio_msg: text,
  audio_msg_status: int,
  audio_msg_duration: int,
  text_msg: text,
}) {}
