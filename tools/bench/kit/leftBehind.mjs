import { heapAfter } from './countResources.mjs'
import { fully, heapOf, times } from './phone.mjs'

/** Opens and closes the page that `inside.open()` opens, once it has come to rest. */
const openAndClose = (page) =>
  page.evaluate(async () => {
    const { open, goBack, layers } = globalThis.inside
    const rest = (ms) => new Promise((soon) => setTimeout(soon, ms))
    void open()
    await layers.value.at(-1).slot.ready
    await rest(20)
    goBack()
    await rest(20)
  })

/** Settles once what was closed is gone, and the log has written its lines: it would hold them for 10 s. */
export async function untilAllIsGone(page) {
  await page.waitForTimeout(fully(1000))
  await page.evaluate(() => {
    const written = []
    globalThis.inside.find('ImMessageHub').listeners.tell(({ logger }) => written.push(logger?.flush()))
    return Promise.all(written)
  })
}

/** What 200 pages leave behind once they are closed. `visit` opens and closes one. */
export async function leftBehind(page, pages, visit = openAndClose) {
  const standing = async () => {
    await untilAllIsGone(page)
    return { open: await page.evaluate(() => globalThis.inside.Controller.open), heap: await heapOf(page) }
  }
  await times(50, () => visit(page))
  const before = await standing()
  await times(200, () => visit(page))
  const after = await standing()
  return [
    { what: `controllers left after 200 ${pages}`, ours: after.open - before.open, unit: '', limit: 0 },
    heapAfter(`200 ${pages}`, before.heap, after.heap),
  ]
}
