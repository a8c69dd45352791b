import { type RoomCmd, type RoomDataOf, roomKinds } from '../../models/roomKinds'
import type { DrawRow } from '../messages/ScreenRow'
import type { RoomController } from '../RoomController'

interface Parts<Data> {
  /** What it changes in the room. */
  apply?(room: RoomController, data: Data): void
  /** Draws its row on the public screen; without it there is none. */
  Row?: DrawRow<Data>
}

/** One kind of room message: how it is read, what it changes and what it shows. */
export interface RoomMessageKind<Data = any> extends Parts<Data> {
  read(json: unknown): Data
}

export const roomMessage = <C extends RoomCmd>(
  cmd: C,
  parts: Parts<RoomDataOf<C>>,
): RoomMessageKind<RoomDataOf<C>> => ({
  read(json) {
    const Data: { fromJson(json: unknown): any } = roomKinds[cmd]
    return Data.fromJson(json ?? {})
  },
  ...parts,
})
