// Whether a long list moves like a plain one, and keeps no more than a short one.
import { fully, heapOf, openPart, sideBySide, workMeter } from './kit/phone.mjs'

/** A thumb flings no faster, in pixels a second. */
const SPEED = 6000

/** Moves a list down from where it stands. */
const scrollOn = (page, seconds, speed = SPEED) =>
  page.evaluate(
    async ([speed, ms]) => {
      const area = document.querySelector('.scroll-area')
      const from = area.scrollTop
      const begin = performance.now()
      for (let past = 0; past < ms; past = performance.now() - begin) {
        area.scrollTop = from + (speed * past) / 1000
        await new Promise(requestAnimationFrame)
      }
    },
    [speed, seconds * 1000],
  )

async function openList(world, which) {
  const { context, page } = await openPart(world, 'list', which)
  const during = await workMeter(page)
  const before = await heapOf(page)
  await page.evaluate(() => globalThis.inside.showPeople())
  await page.getByText('小满1', { exact: true }).waitFor()
  // The second time, the engine has read all the code.
  await scrollOn(page, 2)
  return {
    context,
    page,
    heapOfList: async () => (await heapOf(page)) - before,
    /** How long the main thread works in each second of a movement, in milliseconds. */
    busy: async () => (await during(() => scrollOn(page, 2))) / 2,
  }
}

async function heapAfterMoving(world, count) {
  const { context, page, heapOfList } = await openList(world, `count=${fully(count)}`)
  await scrollOn(page, fully(count / 400), 30_000)
  const heap = await heapOfList()
  await context.close()
  return heap
}

async function measureMoving(world) {
  const [list, plainList] = [
    await openList(world, `count=${fully(3000)}`),
    await openList(world, `count=${fully(3000)}&plain`),
  ]
  const work = await sideBySide(7, list.busy, plainList.busy)
  for (const { context } of [list, plainList]) await context.close()
  return work
}

async function requestsOfReturn(world, count) {
  const { context, page } = await openList(world, `count=${fully(count)}&page=20`)
  const asked = await page.evaluate(() => globalThis.inside.returnToEnd())
  await context.close()
  return asked
}

export async function count(world) {
  const [[busy, plain], toMany, toFew, long, short] = await Promise.all([
    measureMoving(world),
    requestsOfReturn(world, 2000),
    requestsOfReturn(world, 20),
    heapAfterMoving(world, 10_000),
    heapAfterMoving(world, 200),
  ])
  return [
    {
      what: `main thread in each second through 3,000 people at ${SPEED} pixels a second`,
      ours: busy,
      unit: 'ms',
      beside: ['a plain list', plain],
      limit: plain * 2,
    },
    {
      what: 'requests for a return to 2,000 friends',
      ours: toMany,
      unit: '',
      beside: ['to 20', toFew],
      limit: toFew + 2,
    },
    {
      what: 'heap of a list of 10,000 without its people',
      ours: long,
      unit: 'MB',
      beside: ['of 200 people', short],
      limit: short + 2, // 200 bytes for each
    },
  ]
}
