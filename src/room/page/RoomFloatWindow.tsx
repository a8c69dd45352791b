import { fetchAhead, type Load } from '../../core/Slot'
import { find } from '../../core/services'
import { LateView } from '../../ui/layers/LateView'
import type { RoomController } from '../RoomController'

const load: Load<RoomController> = () => import('./FloatWindow')

/** It comes with the room: whoever has lost the network since must still find the way back, or out. */
export const prepareFloatWindow = () => fetchAhead(load)

/** The room that sounds on while the person is elsewhere. */
export function RoomFloatWindow() {
  const { room, isMinimized } = find('RoomManager')
  return room.value && isMinimized.value ? <LateView load={load} input={room.value} /> : null
}
