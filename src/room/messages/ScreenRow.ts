import type { VNode } from 'preact'
import type { RoomController } from '../RoomController'

export type DrawRow<Data> = (props: { room: RoomController; data: Data }) => VNode | null

/** One row of the public screen: its data, and the component that draws it. */
export interface ScreenRow {
  readonly id: string
  readonly Row: DrawRow<any>
  readonly data: unknown
}
