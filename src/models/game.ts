import { int, long, Model, text } from './Model'

/** A game that rooms can play. */
export class RoomGameModel extends Model('RoomGameModel', {
  game_id: long,
  name: text,
  icon: text,
  home_icon: text,
}) {}

/** Proves to a game who plays. */
export class GameCode extends Model('GameCode', { code: text, expire_date: int }) {}
