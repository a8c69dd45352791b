import { heapOf } from './phone.mjs'

/** How many controllers, frames and listeners a page holds now, and its heap. */
export async function countResources(page) {
  const heap = await heapOf(page)
  const session = await page.context().newCDPSession(page)
  await session.send('HeapProfiler.collectGarbage') // once more: what the heap let go of held listeners
  const { metrics } = await session.send('Performance.enable').then(() => session.send('Performance.getMetrics'))
  await session.detach()
  const of = (wanted) => metrics.find(({ name }) => name === wanted).value
  const controllers = await page.evaluate(() => globalThis.inside.Controller.open)
  return { heap, controllers, frames: of('Frames'), listeners: of('JSEventListeners') }
}

/** The heap once `things` are closed, beside what it was before them. */
export const heapAfter = (things, before, after) => ({
  what: `heap after ${things}`,
  ours: after,
  unit: 'MB',
  beside: ['before', before],
  limit: before * 1.05,
})

/** A leak leaves something each time; what the browser has not tidied up yet, only a few. */
const A_FEW = 10

/** Figures for what is left once a hundred `things` are closed. `before` and `after` come from `countResources`. */
export const leftAfter = (things, before, after) => [
  ...['controllers', 'frames', 'listeners'].map((what) => ({
    what: `${what} left after ${things}`,
    ours: after[what] - before[what],
    unit: '',
    limit: A_FEW,
  })),
  heapAfter(things, before.heap, after.heap),
]
