import { heapOf } from './phone.mjs'

/** How many controllers, frames and listeners a page holds now, and its heap. */
export async function countResources(page) {
  const heap = await heapOf(page)
  const session = await page.context().newCDPSession(page)
  const { metrics } = await session.send('Performance.enable').then(() => session.send('Performance.getMetrics'))
  await session.detach()
  const of = (wanted) => metrics.find(({ name }) => name === wanted).value
  const controllers = await page.evaluate(() => globalThis.inside.Controller.open)
  return { heap, controllers, frames: of('Frames'), listeners: of('JSEventListeners') }
}

/** Figures for what is left once all of `things` are closed. `before` and `after` come from `countResources`. */
export const leftAfter = (things, before, after) => [
  ...['controllers', 'frames', 'listeners'].map((what) => ({
    what: `${what} left after ${things}`,
    ours: after[what] - before[what],
    unit: '',
    limit: 0,
  })),
  {
    what: `heap after ${things}`,
    ours: after.heap,
    unit: 'MB',
    beside: ['before', before.heap],
    limit: before.heap * 1.05,
  },
]
