import { heapOf } from './phone.mjs'

/** Opens and closes the page that `inside.open()` opens `count` times, each until it has come to rest. */
const openAndClose = (page, count) =>
  page.evaluate(async (rounds) => {
    const { open, goBack, layers } = globalThis.inside
    const rest = (ms) => new Promise((soon) => setTimeout(soon, ms))
    for (let at = 0; at < rounds; at++) {
      void open()
      await layers.value.at(-1).slot.ready
      await rest(20)
      goBack()
      await rest(20)
    }
  }, count)

/** Settles once what was closed is gone, and the log has written its lines: it would hold them for 10 s. */
export async function untilAllIsGone(page) {
  await page.waitForTimeout(1000)
  await page.evaluate(() => {
    const { listeners } = globalThis.inside.find('ImMessageHub')
    return listeners.find(({ logger }) => logger).logger.flush()
  })
}

/** What 200 of these pages leave behind once they are closed. */
export async function leftBehind(page, pages) {
  const standing = async () => {
    await untilAllIsGone(page)
    return [await page.evaluate(() => globalThis.inside.Controller.open), await heapOf(page)]
  }
  await openAndClose(page, 50)
  const [openBefore, heapBefore] = await standing()
  await openAndClose(page, 200)
  const [openAfter, heapAfter] = await standing()
  return [
    { what: `controllers left after 200 ${pages}`, ours: openAfter - openBefore, unit: '', limit: 0 },
    {
      what: `heap after 200 ${pages}`,
      ours: heapAfter,
      unit: 'MB',
      beside: ['before', heapBefore],
      limit: heapBefore * 1.05,
    },
  ]
}
