import { Controller } from '../core/Controller'
import type { Layer } from '../core/layers'
import { effect } from '../core/reactive'
import { find } from '../core/services'
import type { RoomController } from './RoomController'

/** A sheet about a room. It goes when the room does, whatever page it stands over. */
export class RoomSheet<Input extends { room: RoomController } = { room: RoomController }> extends Controller {
  readonly room = this.sheet.arguments.room

  constructor(readonly sheet: Layer<Input>) {
    super()
    this.own(effect(() => void (find('RoomManager').room.value === this.room || sheet.close())))
  }
}
