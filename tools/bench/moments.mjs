// Whether a feed of 5,000 moments is as quick as one of 20, and how soon a moment is there after a tap.
import { leftBehind } from './kit/leftBehind.mjs'
import { fully, heapOf, inTurns, median, openSignedIn, sideBySide, slowDown, times } from './kit/phone.mjs'
import { scrollMeter } from './kit/scrolling.mjs'

const LONG = fully(5000)
const SHORT = 20
/** Enough that a thumb which reads for so long meets new cards to the end: they cost more than those seen before. */
const UNREAD = 300
/** Pixels that a thumb moves a list by while it is read through. */
const STEP = 800
/** By so much two runs of the same work differ. */
const NOISE = 0.2

/** Milliseconds until the feed's first card is painted, and until a new page has been taken in. */
const timeFeed = (page, count) =>
  page.evaluate(async (count) => {
    const { makeFeed, atRest, goBackAtRest } = globalThis.inside
    const nextFrame = () => new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn)))
    const timed = async (run) => {
      const from = performance.now()
      await run()
      return performance.now() - from
    }
    const feed = makeFeed(count)
    await atRest()
    const first = await timed(async () => {
      feed.show()
      while (!document.querySelector('[data-name="bench_feed"] [role=article]')) await nextFrame()
    })
    await atRest()
    const next = await timed(async () => {
      await feed.loadMore()
      await nextFrame()
    })
    await goBackAtRest()
    return [first, next]
  }, count)

async function openMoving(world, count) {
  const { context, page } = await openSignedIn(world, 'moments')
  await page.evaluate((count) => globalThis.inside.makeFeed(count).show(), count)
  await page.waitForTimeout(600)
  return { context, busy: await scrollMeter(page) }
}

async function measureMoving(world) {
  const [long, short] = await Promise.all([openMoving(world, LONG), openMoving(world, UNREAD)])
  const work = await sideBySide(7, long.busy, short.busy)
  for (const { context } of [long, short]) await context.close()
  return work
}

/** What a feed holds beside its records, once it has been scrolled through. */
async function heapOfFeed(world, count) {
  const { context, page } = await openSignedIn(world, 'moments')
  await page.evaluate((count) => {
    globalThis.feed = globalThis.inside.makeFeed(count)
  }, count)
  const before = await heapOf(page)
  const viewport = page.viewportSize()
  await page.setViewportSize({ ...viewport, height: 3 * STEP }) // all rows are seen in a third of the frames
  await page.evaluate(() => {
    globalThis.feed.show()
    return globalThis.inside.atRest()
  })
  /** False at the end of the feed. */
  const scrollOn = () =>
    page.evaluate(async (step) => {
      const area = document.querySelector('[data-name="bench_feed"] .scroll-area')
      const before = area.scrollTop
      area.scrollTop += step
      await new Promise(requestAnimationFrame)
      return area.scrollTop > before
    }, 3 * STEP)
  while (await scrollOn());
  await page.setViewportSize(viewport)
  await page.evaluate(() => globalThis.inside.atRest())
  const held = (await heapOf(page)) - before
  await context.close()
  return held
}

/** Milliseconds from the finger to the first frame in which a page holds `text` and a picture from `folder`. */
async function untilOpen(page, target, name, text, folder) {
  await page.evaluate(
    ([name, text, folder]) => {
      globalThis.shown = new Promise((done) => {
        const wait = ({ timeStamp }) => {
          const look = () => {
            const layer = document.querySelector(`[data-name^="${name}"]`)
            const isThere =
              layer?.textContent.includes(text) && layer.querySelector(`img[src*="/${folder}/"]`)?.complete
            if (isThere) setTimeout(() => done(performance.now() - timeStamp))
            else requestAnimationFrame(look)
          }
          requestAnimationFrame(look)
        }
        addEventListener('click', wait, { once: true, capture: true })
      })
    },
    [name, text, folder],
  )
  await target.tap()
  const took = await page.evaluate(() => globalThis.shown)
  await page.evaluate(() => globalThis.inside.goBackAtRest())
  return took
}

async function measureOpening(world) {
  const { context, page } = await openSignedIn(world, 'moments')
  const { text, name } = await page.evaluate(() => globalThis.inside.showNewest())
  const card = page.getByRole('article')
  await slowDown(page)
  const openMoment = () => untilOpen(page, card.getByText(text), '/momentDetail', text, 'pictures')
  const openPerson = () => untilOpen(page, card.getByText(name), '/personal', name, 'faces')
  await openMoment()
  await openPerson()
  const [moment, person] = await inTurns(7, openMoment, openPerson)
  await context.close()
  return { moment, person }
}

async function measureClosing(world) {
  const { context, page } = await openSignedIn(world, 'moments')
  await page.evaluate(() => globalThis.inside.showNewest())
  const figures = await leftBehind(page, 'moments')
  await context.close()
  return figures
}

/** The medians of both times, in a long feed and in a short one. */
async function measureFeeds(world) {
  const { context, page } = await openSignedIn(world, 'moments')
  await slowDown(page)
  await timeFeed(page, SHORT)
  const rounds = await times(5, async () => [await timeFeed(page, LONG), await timeFeed(page, SHORT)])
  await context.close()
  return [0, 1].map((which) => [0, 1].map((feed) => median(rounds.map((round) => round[feed][which]))))
}

const line = (what, ours, unit, beside, tolerance) => ({ what, ours, unit, beside, limit: beside[1] + tolerance })

export default async function measureMoments(world) {
  const [[longFirst, shortFirst], [longNext, shortNext]] = await measureFeeds(world)
  const { moment, person } = await measureOpening(world)
  return [
    line('the first card of 5,000 moments, 4 × slower', longFirst, 'ms', ['of 20', shortFirst], 60),
    line('the next page of 5,000 moments, 4 × slower', longNext, 'ms', ['of 20', shortNext], 20),
    line('a moment after a tap, 4 × slower', moment, 'ms', ["a known person's page", person], 0),
  ]
}

export async function count(world) {
  const [[busy, plain], longHeap, shortHeap, left] = await Promise.all([
    measureMoving(world),
    heapOfFeed(world, LONG),
    heapOfFeed(world, SHORT),
    measureClosing(world),
  ])
  return [
    line('main thread for 1,000 pixels of 5,000 moments', busy, 'ms', ['of 300', plain], plain * NOISE),
    line('heap of a feed of 5,000 without its records', longHeap, 'MB', ['of 20', shortHeap], 1.5),
    ...left,
  ]
}
