import { type Load, preloadScreen } from '../../core/Slot'
import { find } from '../../core/services'
import { LazyView } from '../../ui/layers/LazyView'
import type { RoomController } from '../RoomController'

const load: Load<RoomController> = () => import('./FloatWindow')

/** Fetched with the room: without a network there would be no float window, and so no return to the room or exit. */
export const prepareFloatWindow = () => preloadScreen(load)

/** The small window of a room that goes on while the person looks at other pages. */
export function RoomFloatWindow() {
  const { room, isMinimized } = find('RoomManager')
  return room.value && isMinimized.value ? <LazyView load={load} input={room.value} /> : null
}
