// How much travels before the login page shows, and how soon it answers.
import { median, newPhone, SPLASH_MS, slowDown, times } from './phone.mjs'

const TICK = '[role="checkbox"]'

/** Milliseconds until a tap is answered: the box is tapped at every frame until it is ticked. */
const untilAnswered = (page) =>
  page.evaluate(
    (selector) =>
      new Promise((done) => {
        const tap = () => {
          const box = document.querySelector(selector)
          box?.click()
          requestAnimationFrame(() =>
            document.querySelector(selector)?.getAttribute('aria-checked') === 'true' ? done(performance.now()) : tap(),
          )
        }
        tap()
      }),
    TICK,
  )

async function agreeOnce(context, origin) {
  await context.route('**/outside/carrier/**', (route) => route.abort()) // one-click login is off
  const page = await context.newPage()
  await page.goto(origin)
  await page.getByText('同意并进入').click()
  await page.getByText('手机号登录').waitFor()
  await page.close()
}

async function secondStart(browser, address, prepare) {
  const context = await newPhone(browser)
  if (prepare) await agreeOnce(context, address)
  const page = await context.newPage()
  await slowDown(page, 4)
  await page.goto(address, { waitUntil: 'commit' })
  const took = await untilAnswered(page)
  await context.close()
  return took
}

async function travelled(browser, origin) {
  const context = await newPhone(browser)
  await context.route('**/outside/carrier/**', (route) => route.abort())
  const page = await context.newPage()
  const network = await context.newCDPSession(page)
  await network.send('Network.enable')
  const kinds = new Map()
  let bytes = 0
  network.on('Network.responseReceived', ({ requestId, type }) => kinds.set(requestId, type))
  network.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    if (['Script', 'Stylesheet'].includes(kinds.get(requestId))) bytes += encodedDataLength
  })
  await page.goto(origin)
  await page.getByText('同意并进入').click()
  await page.getByText('手机号登录').waitFor()
  await context.close()
  return bytes / 1000
}

export async function measureStart({ browser, origin, benchOrigin }) {
  const ours = median(await times(9, () => secondStart(browser, origin, true))) - SPLASH_MS
  const empty = median(await times(9, () => secondStart(browser, `${benchOrigin}/empty.html`, false)))
  return [
    { what: 'code and styles before the login page', ours: await travelled(browser, origin), unit: 'kB', limit: 100 },
    {
      what: 'second start until a tap is answered, 4 × slower',
      ours,
      unit: 'ms',
      beside: ['an empty page', empty],
      limit: empty + 400,
    },
  ]
}
