import { int, list, long, Model, maybe, text } from './Model'

class PartyTagIconModel extends Model('PartyTagIconModel', { top_left: list(text) }) {}

/** A room as lists show it. */
export class PartyModel extends Model('PartyModel', {
  room_id: int,
  owner_id: int,
  game_id: long,
  member_cnt: int,
  room_mode: int,
  public_id: text,
  title: text,
  cover: text,
  member_avatars: list(text),
  icon: maybe(PartyTagIconModel),
}) {}
