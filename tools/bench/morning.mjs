// The start of somebody who is signed in, every day: until the sky stands, and at the first tap on each tab.
import { inTurns, median, newPhone, signInByHand, slowDown, times } from './kit/phone.mjs'

/** The logo is shown for this long, whatever the machine. */
const SPLASH_MS = 600

/** The device of somebody who was here before, as a new phone can take it over. */
async function signInOnce({ browser, origin }) {
  const context = await newPhone(browser)
  const page = await context.newPage()
  await signInByHand(page, origin)
  await page.waitForTimeout(2000)
  const storageState = await context.storageState({ indexedDB: true })
  await context.close()
  return storageState
}

/** When the logo stands and when a finger reaches a tab and a balloon, in milliseconds; runs before the app does. */
function watchStart() {
  const reaches = (selector) => {
    const one = document.querySelector(selector)
    if (!one) return false
    const { left, top, width, height } = one.getBoundingClientRect()
    return document.elementFromPoint(left + width / 2, top + height / 2)?.closest(selector) != null
  }
  globalThis.start = new Promise((done) => {
    let logo = 0
    const look = () => {
      if (!logo && document.querySelector('[data-name="/splash"]')) logo = performance.now()
      if (!reaches('[role="tab"]') || !reaches('.sky-balloon')) return requestAnimationFrame(look)
      // Drawn, and free to answer.
      requestAnimationFrame(() => setTimeout(() => done({ logo, sky: performance.now() })))
    }
    requestAnimationFrame(look)
  })
}

async function openMorning({ browser, origin }, storageState, prepare = slowDown) {
  const context = await newPhone(browser, { storageState, serviceWorkers: 'block' })
  const page = await context.newPage()
  await page.addInitScript(watchStart)
  await prepare(page)
  await page.goto(origin, { waitUntil: 'commit' })
  return { context, page, ...(await page.evaluate(() => globalThis.start)) }
}

export default async function measureMorning(world) {
  const device = await signInOnce(world)
  const logos = []
  const openSky = async () => {
    const { context, logo, sky } = await openMorning(world, device)
    await context.close()
    logos.push(sky - logo - SPLASH_MS)
    return sky - SPLASH_MS
  }
  const openEmpty = async () => {
    const context = await newPhone(world.browser)
    const page = await context.newPage()
    await slowDown(page)
    await page.goto(`${world.benchOrigin}/kit/empty.html`, { waitUntil: 'commit' })
    const took = await page.evaluate(async () => {
      while (!document.querySelector('[role="checkbox"]')) await new Promise(requestAnimationFrame)
      await new Promise(requestAnimationFrame)
      await new Promise((free) => setTimeout(free))
      return performance.now()
    })
    await context.close()
    return took
  }
  const [sky, empty] = await inTurns(11, openSky, openEmpty)
  return [
    { what: 'tabs and balloons after the logo’s 600 ms, 4 × slower', ours: median(logos), unit: 'ms', limit: 150 },
    {
      what: 'tabs and balloons at a daily start, 4 × slower',
      ours: sky,
      unit: 'ms',
      beside: ['an empty page', empty],
      limit: empty + 350,
    },
  ]
}
