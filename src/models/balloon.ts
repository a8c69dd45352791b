import { flag, int, Model, text } from './Model'

/** A letter that hung from a balloon. With `audio` it was spoken. */
export class HomeBalloonModel extends Model('HomeBalloonModel', {
  balloon_id: int,
  user_id: int,
  avatar: text,
  gender: int,
  birthday: int,
  audio_duration: int,
  nickname: text,
  short_intro: text,
  content: text,
  audio: text,
  is_new_user: flag,
}) {}

/** How many answers came today, and what the next balloon costs. */
export class BalloonConfigModel extends Model('BalloonConfigModel', { reply_num: int, diamond_spent: int }) {}

/** The server's codes when no letter can be picked, or none can be sent. */
export const BalloonRefusal = {
  noPicksLeft: 15001,
  nothingInTheSky: 15002,
  tooManyBalloons: 15004,
  tooManyAnswers: 15008,
  notNow: 15009,
} as const

/** In Chinese characters; letters of other scripts count half. */
export const LONGEST_BALLOON = 200
export const LONGEST_BALLOON_ANSWER = 100
