import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { showToast } from '../../ui/toast'
import { fetchRandomRoomId } from '../roomApi'

export async function enterRandomRoom() {
  const { data } = await fetchRandomRoomId()
  if (!data || data <= 0) return showToast(tr('没有可进入的房间'))
  find('RoomManager').enterRoom(data, '去看看')
}
