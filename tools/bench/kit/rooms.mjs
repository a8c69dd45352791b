// Shared by the measures of rooms.
import { openSignedIn } from './phone.mjs'

/** Opens the app with somebody signed in and connected. */
export async function openRoomsApp(world, phone, part = 'rooms') {
  const opened = await openSignedIn(world, part, phone)
  await opened.page.evaluate(async () => {
    const { find } = globalThis.inside
    await find('SessionRoutines').runPostLoginTasks('')
  })
  return opened
}

/** Enters a room. Settles once the app knows who is inside. */
export const enter = (page, roomId) =>
  page.evaluate(async (id) => {
    const { find, navigateTo } = globalThis.inside
    void navigateTo('/room', { parameters: { id: String(id) } })
    const manager = find('RoomManager')
    while (!manager.room.value?.state.members.value.size) await new Promise((soon) => setTimeout(soon, 5))
  }, roomId)
