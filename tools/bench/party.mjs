// Whether a lively room and the tab that leads there move like bare pages that show as much.
import { inTurns, openPart, slowDown } from './kit/phone.mjs'
import { enter, openRoomsApp, tellCloud } from './kit/rooms.mjs'

const LATE_MS = 32
const LOOK_MS = 5000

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

async function measureScrolling(world, what, plainly) {
  const [ours, plain] = [await openPlain(world, what), await openPlain(world, plainly)]
  const scrolled = ({ page }) => lateFrames(page, (ms) => page.evaluate((time) => globalThis.inside.scroll(time), ms))
  for (const one of [ours, plain]) await scrolled(one) // the first time, pictures come
  const late = await inTurns(
    3,
    () => scrolled(ours),
    () => scrolled(plain),
  )
  for (const { context } of [ours, plain]) await context.close()
  return late
}

async function measureTalk(world) {
  const [, roomId] = (await tellCloud(world, 'rooms')).match(/^ *(\d+)/m)
  await tellCloud(world, 'crowd', roomId, '9', '20')
  const room = await openRoomsApp(world, '13800000001')
  await enter(room.page, Number(roomId))
  await room.page.waitForFunction(() => document.querySelectorAll('.is-talking').length === 9)
  await slowDown(room.page)
  const plain = await openPlain(world, 'plainTalk')
  const late = await inTurns(
    5,
    () => lateFrames(room.page),
    () => lateFrames(plain.page),
  )
  await tellCloud(world, 'crowd', roomId, '0', '0')
  for (const { context } of [room, plain]) await context.close()
  return late
}

/** Milliseconds for which the page's thread works while nobody touches it. */
async function idleWork(page) {
  const session = await page.context().newCDPSession(page)
  await session.send('Performance.enable')
  const worked = async () =>
    (await session.send('Performance.getMetrics')).metrics.find(({ name }) => name === 'TaskDuration').value * 1000
  const before = await worked()
  await page.waitForTimeout(LOOK_MS)
  const after = await worked()
  await session.detach()
  return after - before
}

/** What the tab costs once another one is in front, beside an app in which nobody has opened it. */
async function measureHiddenTab(world) {
  const [seen, unseen] = [await openRoomsApp(world, '13800000001'), await openRoomsApp(world, '13800000005')]
  for (const { page } of [seen, unseen]) {
    const tabs = page === seen.page ? ['party', 'mine'] : ['mine']
    await page.evaluate(() => void globalThis.inside.navigateTo('/main'))
    await page.getByRole('tab', { name: '首页' }).waitFor()
    for (const tab of tabs) {
      await page.evaluate((name) => globalThis.inside.find('MainPage').selectTab(name), tab)
      await page.waitForTimeout(3000)
    }
  }
  const work = await inTurns(
    5,
    () => idleWork(seen.page),
    () => idleWork(unseen.page),
  )
  for (const { context } of [seen, unseen]) await context.close()
  return work
}

export default async function measureParty(world) {
  const [talk, plainTalk] = await measureTalk(world)
  const [cards, covers] = await measureScrolling(world, 'rooms', 'plainRooms')
  const [tab, cardsAlone] = await measureScrolling(world, 'tab', 'rooms')
  const [hidden, unseen] = await measureHiddenTab(world)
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
      beside: ['the rooms alone', cardsAlone],
      limit: cardsAlone + 3,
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
