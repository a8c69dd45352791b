import { Controller } from '../core/Controller'
import type { Layer } from '../core/layers'
import { closeWithRoom } from './closeWithRoom'
import type { RoomController } from './RoomController'

/** Base of the controllers of sheets about a room: closes the sheet when the person leaves the room. */
export class RoomSheetController<Input extends { room: RoomController } = { room: RoomController }> extends Controller {
  readonly room = this.sheet.arguments.room

  constructor(readonly sheet: Layer<Input>) {
    super()
    this.own(closeWithRoom(sheet, this.room))
  }
}
