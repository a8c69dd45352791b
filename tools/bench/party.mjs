// Whether a lively room and the tab that leads there move like bare pages that show as much.
import { inTurns, median, openPart, sideBySide, slowDown, times, workMeter } from './kit/phone.mjs'
import { enter, openRoomsApp } from './kit/rooms.mjs'

const LATE_MS = 32
/** Once from the first room to the last. */
const LOOK_MS = 2800
const IDLE_MS = 5000

/** The share of frames that come late while `run` goes on, in per cent. */
async function lateFrames(page, run = (ms) => new Promise((soon) => setTimeout(soon, ms))) {
  const frames = page.evaluate(async (ms) => {
    const all = []
    const nextFrame = () => new Promise(requestAnimationFrame)
    const begin = await nextFrame()
    for (let last = begin; last - begin < ms; ) {
      const now = await nextFrame()
      all.push(now - last)
      last = now
    }
    return all
  }, LOOK_MS)
  await run(LOOK_MS)
  const all = await frames
  return (all.filter((ms) => ms > LATE_MS).length / all.length) * 100
}

async function openPlain(world, what) {
  const opened = await openPart(world, 'party', `what=${what}`)
  await opened.page.waitForTimeout(1000)
  await slowDown(opened.page)
  return opened
}

/** Rooms, their covers alone, and the rooms with all that stands over them. The result measures them. */
async function openScrolling(world) {
  const pages = []
  for (const what of ['rooms', 'plainRooms', 'tab']) pages.push((await openPlain(world, what)).page)
  const scroll = (page) => lateFrames(page, (ms) => page.evaluate((time) => globalThis.inside.scroll(time), ms))
  await Promise.all(pages.map(scroll)) // the first time, pictures come
  return async () => {
    const rounds = await times(3, async () => {
      const late = []
      for (const page of pages) late.push(await scroll(page))
      return late
    })
    return pages.map((_, at) => median(rounds.map((late) => late[at])))
  }
}

async function measureTalk(world) {
  const [, roomId] = (await world.tellCloud('rooms')).match(/^ *(\d+)/m)
  await world.tellCloud('crowd', roomId, '9', '20')
  const room = await openRoomsApp(world, '13800000001')
  await enter(room.page, Number(roomId))
  await room.page.waitForFunction(() => document.querySelectorAll('.is-talking').length === 9)
  await slowDown(room.page)
  const plain = await openPlain(world, 'plainTalk')
  const late = await inTurns(
    3,
    () => lateFrames(room.page),
    () => lateFrames(plain.page),
  )
  await world.tellCloud('crowd', roomId, '0', '0')
  for (const { context } of [room, plain]) await context.close()
  return late
}

/** What the tab costs once another one is in front, beside an app in which nobody has opened it. */
async function openHiddenTab(world) {
  const openMain = async (phone, tabs) => {
    const { page } = await openRoomsApp(world, phone)
    await page.evaluate(() => void globalThis.inside.navigateTo('/main'))
    await page.locator('.sky-balloon').first().waitFor() // out of sight, the browser would move newcomers by this thread
    for (const tab of tabs) {
      await page.evaluate((name) => globalThis.inside.find('MainPage').selectTab(name), tab)
      await page.waitForTimeout(2000)
    }
    const during = await workMeter(page)
    return () => during(() => page.waitForTimeout(IDLE_MS))
  }
  const [seen, unseen] = await Promise.all([
    openMain('13800000001', ['party', 'mine']),
    openMain('13800000005', ['mine']),
  ])
  return () => sideBySide(3, seen, unseen)
}

export default async function measureParty(world) {
  const [talk, plainTalk] = await measureTalk(world)
  const [measureScrolling, measureHiddenTab] = await Promise.all([openScrolling(world), openHiddenTab(world)])
  // A page at rest disturbs nobody, and its work is counted by its thread's own clock.
  const [[cards, covers, tab], [hidden, unseen]] = await Promise.all([measureScrolling(), measureHiddenTab()])
  return [
    {
      what: 'late frames while nine talk and 20 lines come each second, 4 × slower',
      ours: talk,
      unit: '%',
      beside: ['nine lights and the lines', plainTalk],
      limit: plainTalk + 2,
    },
    {
      what: 'late frames while one scrolls through 60 rooms, 4 × slower',
      ours: cards,
      unit: '%',
      beside: ['their covers alone', covers],
      limit: covers + 3,
    },
    {
      what: 'late frames with games and banners over the rooms, 4 × slower',
      ours: tab,
      unit: '%',
      beside: ['the rooms alone', cards],
      limit: cards + 3,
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
