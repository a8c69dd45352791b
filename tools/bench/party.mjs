// Whether a lively room and the tab that leads there move like bare pages that show as much.
import { lateFrames } from './kit/lateFrames.mjs'
import { fully, inTurns, openPart, sideBySide, slowDown, workMeter } from './kit/phone.mjs'
import { enter, openRoomsApp } from './kit/rooms.mjs'
import { scrollMeter } from './kit/scrolling.mjs'

const IDLE_MS = 5000

const openPlain = (world, what) => openPart(world, 'party', `what=${what}`)

/** Rooms, their covers alone, and the rooms with all that stands over them. */
async function measureScrolling(world) {
  const opened = await Promise.all(['rooms', 'plainRooms', 'tab'].map((what) => openPlain(world, what)))
  const meters = await Promise.all(opened.map(({ page }) => scrollMeter(page)))
  const work = await sideBySide(5, ...meters)
  for (const { context } of opened) await context.close()
  return work
}

async function measureTalk(world) {
  const [, roomId] = (await world.tellCloud('rooms')).match(/^ *(\d+)/m)
  await world.tellCloud('crowd', roomId, '9', '20')
  const room = await openRoomsApp(world, '13800000001')
  await enter(room.page, Number(roomId))
  await room.page.waitForFunction((count) => document.querySelectorAll('.is-talking').length >= count, fully(9))
  await slowDown(room.page)
  const plain = await openPlain(world, 'plainTalk')
  await slowDown(plain.page)
  const late = await inTurns(
    3,
    async () => (await lateFrames(room.page)).late,
    async () => (await lateFrames(plain.page)).late,
  )
  await world.tellCloud('crowd', roomId, '0', '0')
  for (const { context } of [room, plain]) await context.close()
  return late
}

/** What the tab costs once another one is in front, beside an app in which nobody has opened it. */
async function measureHiddenTab(world) {
  const openMain = async (phone, tabs) => {
    const { page } = await openRoomsApp(world, phone)
    await page.evaluate(() => void globalThis.inside.navigateTo('/main'))
    await page.locator('.sky-balloon').first().waitFor() // out of sight, the browser would move newcomers by this thread
    for (const tab of tabs) {
      await page.evaluate((name) => globalThis.inside.find('MainPage').selectTab(name), tab)
      await page.waitForTimeout(fully(2000))
    }
    const during = await workMeter(page)
    return () => during(() => page.waitForTimeout(fully(IDLE_MS)))
  }
  const [seen, unseen] = await Promise.all([
    openMain('13800000001', ['party', 'mine']),
    openMain('13800000005', ['mine']),
  ])
  return sideBySide(3, seen, unseen)
}

export default async function measureParty(world) {
  const [talk, plainTalk] = await measureTalk(world)
  return [
    {
      what: 'late frames while nine talk and 20 lines come each second, 4 × slower',
      ours: talk,
      unit: '%',
      beside: ['nine lights and the lines', plainTalk],
      limit: plainTalk + 3,
    },
  ]
}

export async function count(world) {
  const [[cards, covers, tab], [hidden, unseen]] = await Promise.all([measureScrolling(world), measureHiddenTab(world)])
  return [
    {
      what: 'main thread for 1,000 pixels of 60 rooms',
      ours: cards,
      unit: 'ms',
      beside: ['of their covers alone', covers],
      limit: covers * 2.5, // words and five faces stand on each
    },
    {
      what: 'main thread for 1,000 pixels with games and banners over the rooms',
      ours: tab,
      unit: 'ms',
      beside: ['of the rooms alone', cards],
      limit: cards * 1.25,
    },
    {
      what: 'work in 5 s while another tab is in front',
      ours: hidden,
      unit: 'ms',
      beside: ['where nobody has opened it', unseen],
      limit: unseen + 10,
    },
  ]
}
