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

async function measureTab(world) {
  const [ours, plain] = [await openPlain(world, 'rooms'), await openPlain(world, 'plainRooms')]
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

export default async function measureParty(world) {
  const [talk, plainTalk] = await measureTalk(world)
  const [tab, plainTab] = await measureTab(world)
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
      ours: tab,
      unit: '%',
      beside: ['their covers alone', plainTab],
      limit: plainTab + 3,
    },
  ]
}
