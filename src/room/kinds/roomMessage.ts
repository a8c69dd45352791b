import type { VNode } from 'preact'
import { type RoomCmd, type RoomDataOf, roomKinds } from '../../models/roomKinds'
import type { RoomController } from '../RoomController'

interface Parts<Data> {
  /** What it changes in the room. */
  apply?(room: RoomController, data: Data): void
  /** What it writes on the screen. */
  Line?(props: { room: RoomController; data: Data }): VNode | null
}

/** One kind of message of a room. */
export interface RoomMessageKind extends Pick<Parts<never>, 'Line'> {
  apply(room: RoomController, json: unknown): void
}

export const roomMessage = <C extends RoomCmd>(cmd: C, { apply, Line }: Parts<RoomDataOf<C>>): RoomMessageKind => ({
  apply(room, json) {
    const Data: { fromJson(json: unknown): any } = roomKinds[cmd]
    apply?.(room, Data.fromJson(json ?? {}))
  },
  Line,
})
