// Into the rooms of the measure's own cloud.
import { readFileSync } from 'node:fs'
import { openSignedIn } from './phone.mjs'

/** What the outside does on its own, in the cloud of this measure. */
export async function tellCloud({ benchOrigin }, ...words) {
  const answer = await fetch(`${benchOrigin}/command`, {
    method: 'POST',
    headers: { Authorization: readFileSync('.local/bench/dist/bench/command.key', 'utf8') },
    body: JSON.stringify(words),
  })
  return answer.text()
}

/** The app of somebody who is on the line. */
export async function openRoomsApp(world, phone, part = 'rooms') {
  const opened = await openSignedIn(world, part, phone)
  await opened.page.evaluate(async () => {
    const { find } = globalThis.inside
    await find('SessionRoutines').runPostLoginTasks('')
  })
  return opened
}

/** Settles once one is inside, and knows who else is. */
export const enter = (page, roomId) =>
  page.evaluate(async (id) => {
    const { find, navigateTo } = globalThis.inside
    void navigateTo('/room', { parameters: { id: String(id) } })
    const manager = find('RoomManager')
    while (!manager.room.value?.state.members.value.size) await new Promise((soon) => setTimeout(soon, 5))
  }, roomId)
