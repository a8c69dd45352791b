import type { VNode } from 'preact'
import type { RoomController } from '../RoomController'

export type DrawLine<Data> = (props: { room: RoomController; data: Data }) => VNode | null

/** One line of the screen: what it says, and how that looks. */
export interface RoomLine {
  readonly id: string
  readonly Line: DrawLine<any>
  readonly data: unknown
}
