import type { Layer } from '../core/layers'
import { computed } from '../core/reactive'
import { find } from '../core/services'
import { whenTrue } from '../core/whenTrue'

/** Closes a page or sheet about a room, the one that the person is in, once they leave it. */
export function closeWithRoom(layer: Layer<any>, room = find('RoomManager').room.peek()): () => void {
  const hasLeft = computed(() => find('RoomManager').room.value !== room)
  return whenTrue(hasLeft, () => layer.close())
}
