// Whether pictures that were seen before come from this device.
import { openApp } from './kit/phone.mjs'

const COUNT = 20

/** What is asked of the network until the pictures are there. */
async function requestsFor(pictures, page) {
  let asked = 0
  // Requests for anything else are ignored, so scripts and calls of the page do not raise the
  // count.
  const look = (request) => pictures.includes(request.url()) && asked++
  page.on('request', look)
  await page.evaluate((sources) => globalThis.inside.showPictures(sources), pictures)
  // Removal works by identity, so this must be the same function that was added; otherwise a
  // second call would leave two listeners on the page.
  page.off('request', look)
  return asked
}

export async function count(world) {
  const { context, page } = await openApp(world, 'pictures')
  const pictures = Array.from({ length: COUNT }, (_, at) => `${world.benchOrigin}/faces/bench${at}.webp`)
  const first = await requestsFor(pictures, page)
  // The reload may only come once the cache has every picture; one still being stored would be
  // asked for again and counted against the cache.
  await page.waitForFunction((sources) => sources.every(globalThis.inside.find('ImageCache').has), pictures)

  // Reloading drops what the page held in memory, so the second count depends on what outlasts a
  // page.
  await page.reload()
  await page.getByText('手机号登录').waitFor()
  await page.evaluate(() => globalThis.inside.find('ImageCache').open())
  const again = await requestsFor(pictures, page)
  await context.close()
  return [
    {
      what: `requests for ${COUNT} pictures seen before`,
      ours: again,
      unit: '',
      beside: ['at first sight', first],
      limit: 0,
    },
  ]
}
