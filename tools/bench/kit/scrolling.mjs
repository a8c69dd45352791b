// How much work it is to scroll through something.
import { fully, workMeter } from './phone.mjs'

/** Moves the list in front by 100 pixels a frame: a quick thumb. At its ends it turns round. */
const scrollOn = (page, pixels) =>
  page.evaluate(async (pixels) => {
    const area = [...document.querySelectorAll('.scroll-area:has(.list-rows)')].at(-1)
    for (let moved = 0; moved < pixels; moved += 100) {
      const before = area.scrollTop
      area.scrollTop += globalThis.pace ??= 100
      if (area.scrollTop === before) globalThis.pace *= -1
      await new Promise(requestAnimationFrame)
    }
  }, pixels)

/**
 * Measures how long the main thread works while the list in front moves by 1,000 pixels, in milliseconds. Late frames
 * would tell more of the machine.
 */
export async function scrollMeter(page) {
  const during = await workMeter(page)
  await scrollOn(page, fully(12_000)) // the first time, pictures come, and the engine reads the code
  return async () => (await during(() => scrollOn(page, fully(6000)))) / 6
}
