// Whether a list of 10,000 people scrolls like one of 200.
import { heapAfterCollection } from './pages.mjs'
import { newPhone, slowDown } from './phone.mjs'

const LATE_MS = 32

/** Scrolls from end to end at an even speed. The answer is the share of frames that came late, in per cent. */
const scrollThrough = (page, seconds) =>
  page.evaluate(
    async ([seconds, late]) => {
      const area = document.querySelector('.scroll-area')
      const way = area.scrollHeight - area.clientHeight
      const nextFrame = () => new Promise(requestAnimationFrame)
      const frames = []
      const begin = await nextFrame()
      for (let last = begin; last < begin + seconds * 1000; ) {
        area.scrollTop = (way * (last - begin)) / (seconds * 1000)
        const now = await nextFrame()
        frames.push(now - last)
        last = now
      }
      area.scrollTop = way
      return (frames.filter((ms) => ms > late).length / frames.length) * 100
    },
    [seconds, LATE_MS],
  )

async function openList(browser, benchOrigin, count) {
  const context = await newPhone(browser)
  const page = await context.newPage()
  await page.goto(`${benchOrigin}/list.html?count=${count}`)
  const session = await context.newCDPSession(page)
  const before = await heapAfterCollection(session)
  await page.evaluate(() => globalThis.showPeople())
  await page.getByText('小满1', { exact: true }).waitFor()
  // The second time through, the engine has read all the code.
  await scrollThrough(page, 3)
  return { context, page, heapOfList: async () => (await heapAfterCollection(session)) - before }
}

async function heapOf(browser, benchOrigin, count) {
  const { context, page, heapOfList } = await openList(browser, benchOrigin, count)
  await scrollThrough(page, count / 400)
  const heap = await heapOfList()
  await context.close()
  return heap
}

export async function measureList({ browser, benchOrigin }) {
  const { context, page } = await openList(browser, benchOrigin, 10_000)
  await slowDown(page, 4)
  // 6,000 pixels in a second: a thumb flings no faster.
  const late = await scrollThrough(page, 120)
  await context.close()
  const [long, short] = [await heapOf(browser, benchOrigin, 10_000), await heapOf(browser, benchOrigin, 200)]
  return [
    {
      what: `frames over ${LATE_MS} ms through 10,000 people in two minutes, 4 × slower`,
      ours: late,
      unit: '%',
      limit: 2,
    },
    {
      what: 'heap of that list without its people',
      ours: long,
      unit: 'MB',
      beside: ['of 200 people', short],
      limit: short + 1.5,
    },
  ]
}
