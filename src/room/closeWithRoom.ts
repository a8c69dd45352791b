import type { Layer } from '../core/layers'
import { effect } from '../core/reactive'
import { find } from '../core/services'

/** Closes a page or sheet about a room, the one that the person is in, once they leave it. */
export const closeWithRoom = (layer: Layer<any>, room = find('RoomManager').room.peek()): (() => void) =>
  effect(() => void (find('RoomManager').room.value === room || layer.close()))
