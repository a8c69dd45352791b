// Whether pictures that were seen before come from this device.
import { newPhone } from './phone.mjs'

const COUNT = 20

/** Shows the pictures once the cache is open, and counts what was asked of the network meanwhile. */
async function show(page, pictures) {
  let asked = 0
  const count = (request) => pictures.includes(request.url()) && asked++
  page.on('request', count)
  const took = await page.evaluate((sources) => globalThis.inside.showPictures(sources), pictures)
  page.off('request', count)
  return { took, asked }
}

export async function measurePictures({ browser, benchOrigin }) {
  const context = await newPhone(browser)
  const page = await context.newPage()
  const pictures = Array.from({ length: COUNT }, (_, at) => `${benchOrigin}/faces/bench${at}.svg`)
  await page.goto(`${benchOrigin}/app.html`)
  await page.getByText('同意并进入').click()
  await page.getByText('其他号码登录').click()
  const first = await show(page, pictures)
  await page.waitForFunction((sources) => sources.every(globalThis.inside.find('ImageCache').has), pictures)

  await page.reload()
  await page.getByText('手机号登录').waitFor()
  await page.evaluate(() => globalThis.inside.find('ImageCache').open())
  const again = await show(page, pictures)
  await context.close()
  return [
    {
      what: `requests for ${COUNT} pictures seen before`,
      ours: again.asked,
      unit: '',
      beside: ['at first sight', first.asked],
      limit: 0,
    },
    {
      what: `showing ${COUNT} pictures seen before`,
      ours: again.took,
      unit: 'ms',
      beside: ['at first sight', first.took],
      limit: 100,
    },
  ]
}
