import { find } from '../../core/services'
import { failureText } from '../../ui/runAction'
import { showToast } from '../../ui/toast'
import { fetchRandomRoomId } from '../roomApi'

/** Asks for a random open room. Null: the person has entered or left a room while they waited, and stays there. */
export async function findRandomRoom(scene: number) {
  const { room } = find('RoomManager')
  const before = room.peek()
  const answer = await fetchRandomRoomId({ scene })
  return room.peek() === before ? answer : null
}

export async function enterRandomRoom() {
  const answer = await findRandomRoom(0)
  if (!answer) return
  if (answer.data && answer.data > 0) find('RoomManager').enterRoom(answer.data, '去看看')
  else showToast(failureText(answer, '没有可进入的房间'))
}
