import { navigateTo } from '../core/navigation'
import { tr } from '../core/translations'
import { int } from '../models/Model'
import { AppRequest } from '../net/AppRequest'
import { showToast } from '../ui/toast'

/** A room to enter; 0: there is none. `scene` 1 is asked for by links that name no room. */
export const fetchRandomRoomId = ({ scene = 0 } = {}) =>
  AppRequest.get('/api/v1/room/random/choice', { queryParameters: { scene }, dataKey: 'room_id', as: int })

export async function enterRandomRoom() {
  const { data } = await fetchRandomRoomId()
  if (!data || data <= 0) return showToast(tr('没有可进入的房间'))
  await navigateTo('/room', { parameters: { id: String(data), scene: '去看看' } })
}
