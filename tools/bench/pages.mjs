// Whether closed pages are really gone.
import { heapOf, openApp } from './kit/phone.mjs'

/** Opens and closes the settings `count` times, each until it has come to rest. */
const openAndClose = (page, count) =>
  page.evaluate(async (rounds) => {
    const { navigateTo, goBack, layers } = globalThis.inside
    const rest = (ms) => new Promise((soon) => setTimeout(soon, ms))
    for (let at = 0; at < rounds; at++) {
      navigateTo('/setting')
      await layers.value.at(-1).slot.ready
      await rest(20)
      goBack()
      await rest(20)
    }
    await rest(500)
  }, count)

export default async function measurePages(world) {
  const { context, page } = await openApp(world)
  const standing = () => page.evaluate(() => globalThis.inside.Controller.open)
  await openAndClose(page, 50)
  const [openBefore, heapBefore] = [await standing(), await heapOf(page)]
  await openAndClose(page, 200)
  const [openAfter, heapAfter] = [await standing(), await heapOf(page)]
  await context.close()
  return [
    { what: 'controllers left after 200 pages', ours: openAfter - openBefore, unit: '', limit: 0 },
    {
      what: 'heap after 200 pages',
      ours: heapAfter,
      unit: 'MB',
      beside: ['before', heapBefore],
      limit: heapBefore * 1.05,
    },
  ]
}
