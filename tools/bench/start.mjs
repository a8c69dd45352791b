// How much travels before the login page shows, and how soon the first pages can be used.
import { noteTraffic } from './kit/noteTraffic.mjs'
import { inTurns, newPhone, slowDown } from './kit/phone.mjs'

/** The logo is shown for this long, whatever the machine. */
const SPLASH_MS = 600
const FIRST_SCREEN = '[data-name="agreement_gate"] button'
const TICK = '[role="checkbox"]'

/** Milliseconds until `selector` is drawn, and the page free to answer. */
const untilUsable = (page, selector) =>
  page.evaluate(async (wanted) => {
    while (!document.querySelector(wanted)) await new Promise(requestAnimationFrame)
    await new Promise(requestAnimationFrame)
    await new Promise((free) => setTimeout(free))
    return performance.now()
  }, selector)

async function openFresh(browser, address, selector) {
  const context = await newPhone(browser)
  const page = await context.newPage()
  await slowDown(page)
  await page.goto(address, { waitUntil: 'commit' })
  const took = await untilUsable(page, selector)
  await context.close()
  return took
}

async function toLogin(context, origin) {
  await context.route('**/outside/carrier/**', (route) => route.abort()) // one-click login is off
  const page = await context.newPage()
  await page.goto(origin)
  await page.getByText('同意并进入').click()
  await page.getByText('手机号登录').waitFor()
  return page
}

/** What stands on the first screen of all, and on the login page. */
async function readWords(browser, origin) {
  const context = await newPhone(browser)
  const page = await context.newPage()
  await page.goto(origin)
  await page.getByText('同意并进入').waitFor()
  const first = await page.locator('#root').innerText()
  await toLogin(context, origin)
  const second = await context.pages()[1].locator('#root').innerText()
  await context.close()
  return { first, second }
}

/** A phone on which the app was opened before. */
async function openOnce(browser, origin) {
  const context = await newPhone(browser)
  await (await toLogin(context, origin)).close()
  return context
}

async function openAgain(context, origin) {
  const page = await context.newPage()
  await slowDown(page)
  await page.goto(origin, { waitUntil: 'commit' })
  const took = await untilUsable(page, TICK)
  await context.close()
  return took - SPLASH_MS
}

async function measureCode(browser, origin) {
  const context = await newPhone(browser)
  const travelled = noteTraffic(context, (request) => ['script', 'stylesheet'].includes(request.resourceType()))
  await toLogin(context, origin)
  const kilobytes = await travelled()
  await context.close()
  return kilobytes
}

/** Enough for a middle that holds from run to run. */
const COUNT = 11

export default async function measureStart({ browser, origin, benchOrigin }) {
  const { first: firstWords, second: secondWords } = await readWords(browser, origin)
  const openPlainly = (words) => () =>
    openFresh(browser, `${benchOrigin}/kit/empty.html#${encodeURIComponent(words)}`, TICK)
  const [first, empty] = await inTurns(COUNT, () => openFresh(browser, origin, FIRST_SCREEN), openPlainly(firstWords))
  const phones = await Promise.all(Array.from({ length: COUNT }, () => openOnce(browser, origin)))
  const [second, emptyToo] = await inTurns(COUNT, () => openAgain(phones.pop(), origin), openPlainly(secondWords))
  return [
    { what: 'code and styles before the login page', ours: await measureCode(browser, origin), unit: 'kB', limit: 100 },
    {
      what: 'the first screen of all, 4 × slower',
      ours: first,
      unit: 'ms',
      beside: ['its words alone', empty],
      limit: empty + 270,
    },
    {
      what: 'the login page at a second start, 4 × slower',
      ours: second,
      unit: 'ms',
      beside: ['its words alone', emptyToo],
      limit: emptyToo + 270,
    },
  ]
}
