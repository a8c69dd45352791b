import type { VNode } from 'preact'
import type { RoomController } from '../RoomController'

export type DrawLine<Data> = (props: { room: RoomController; data: Data }) => VNode | null

/** One line of the public screen: its data, and the component that draws it. */
export interface RoomLine {
  readonly id: string
  readonly Line: DrawLine<any>
  readonly data: unknown
}
