// How soon the pages on which people spend money can be used.
import { leftBehind } from './kit/leftBehind.mjs'
import { inTurns, openSignedIn, sideBySide, slowDown } from './kit/phone.mjs'
import { scrollMeter } from './kit/scrolling.mjs'

/** Milliseconds until a page shows what one came for. */
const untilShown = (page, name, wanted) =>
  page.evaluate(
    async ([name, wanted]) => {
      const { navigateTo, goBackAtRest } = globalThis.inside
      const from = performance.now()
      void navigateTo(name)
      // Looks once per frame, and only inside the page of that name, so that a match on another
      // page does not count. The loop ends only when the selector finds something.
      while (!document.querySelector(`[data-name="${name}"] ${wanted}`)) await new Promise(requestAnimationFrame)
      // The timer is set within a frame's callback and so runs after that frame: the time includes
      // layout and drawing, not just the arrival of the elements.
      await new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn)))
      const took = performance.now() - from
      await goBackAtRest()
      return took
    },
    [name, wanted],
  )

async function measureTopup(world) {
  const { context, page } = await openSignedIn(world, 'wallet')
  await slowDown(page)
  const topup = () => untilShown(page, '/topup', '[role=radio]')
  const settings = () => untilShown(page, '/setting', '.scroll-area button')
  // Both pages are opened once without being counted, so that whatever only a first opening costs
  // falls into neither figure.
  await topup()
  await settings()
  const [ours, plain] = await inTurns(7, topup, settings)
  await context.close()
  return {
    what: 'packages of the top-up page, opened again, 4 × slower',
    ours,
    unit: 'ms',
    beside: ['rows of the settings', plain],
    limit: plain + 50,
  }
}

async function openList(world, show, count) {
  const { context, page } = await openSignedIn(world, 'wallet')
  // The function is picked by its name, as functions can't be passed into the page.
  await page.evaluate(([show, count]) => globalThis.inside[show](count), [show, count])
  await page.waitForTimeout(1000)
  return { context, busy: await scrollMeter(page) }
}

/**
 * Both lists are open before either is measured, and their contexts are closed only after the
 * comparison. With 4 ms for the people, the shop may take 6.
 */
async function measureShop(world) {
  const [shop, people] = await Promise.all([openList(world, 'showShop', 300), openList(world, 'showPeople', 10_000)])
  const [ours, plain] = await sideBySide(7, shop.busy, people.busy)
  await shop.context.close()
  await people.context.close()
  return {
    what: 'main thread for 1,000 pixels of a shop of 300 things',
    ours,
    unit: 'ms',
    beside: ['of 10,000 people', plain],
    limit: plain * 1.5, // three things stand beside each other
  }
}

async function measureClosing(world) {
  const { context, page } = await openSignedIn(world, 'wallet')
  const figures = await leftBehind(page, 'top-up and VIP sheets')
  await context.close()
  return figures
}

export default async (world) => [await measureTopup(world)]

/**
 * The shop gives one figure, the closing whatever `leftBehind` found: flattening makes one list of
 * both.
 */
export const count = async (world) => (await Promise.all([measureShop(world), measureClosing(world)])).flat()
