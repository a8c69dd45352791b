/*
 * Hands both wish messages to `room.wishes`: the task list of one, the whole data of the other.
 */
import { roomMessage } from './roomMessage'

export const wishTasksUpdate = roomMessage('wish_tasks_update', {
  apply: (room, { wishTasks }) => room.wishes.onTasksUpdate(wishTasks),
})

export const wishGiftProcess = roomMessage('wish_gift_process', {
  apply: (room, wish) => room.wishes.onGiftProcess(wish),
})
