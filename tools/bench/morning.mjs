// The start of somebody who is signed in, every day: until the sky stands, and at the first tap on each tab.
import { inTurns, median, newPhone, signInByHand, slowDown, times } from './kit/phone.mjs'

/** The logo is shown for this long, whatever the machine. */
const SPLASH_MS = 600
/** There and back, on an ordinary phone's line. */
const LINE_MS = 150
/** The worker begins after 2 s, and has brought all by then. */
const KEPT_MS = 15_000

/** What the device of somebody holds who was here before: each measure hands it to a new phone. */
async function signInOnce({ browser, origin }) {
  const context = await newPhone(browser)
  const page = await context.newPage()
  await signInByHand(page, origin)
  await page.waitForTimeout(2000)
  const storageState = await context.storageState({ indexedDB: true })
  await context.close()
  return storageState
}

/** Runs in the page, before the app does: when the logo stands, and when a finger reaches a tab and a balloon. */
function watchStart() {
  const reaches = (selector) => {
    const { left, top, width, height } = document.querySelector(selector).getBoundingClientRect()
    return document.elementFromPoint(left + width / 2, top + height / 2)?.closest(selector)
  }
  globalThis.start = new Promise((done) => {
    let logo = 0
    const look = () => {
      const isLogoThere = document.querySelector('[data-name="/splash"]:not(.is-leaving)')
      if (isLogoThere) logo ||= performance.now()
      const isDrawn = logo && !isLogoThere && document.querySelector('.sky-balloon')
      if (!isDrawn || !reaches('[role="tab"]') || !reaches('.sky-balloon')) return requestAnimationFrame(look)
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

async function measureSky(world, device) {
  const afterLogo = []
  const openSky = async () => {
    const { context, logo, sky } = await openMorning(world, device)
    await context.close()
    afterLogo.push(sky - logo - SPLASH_MS)
    return sky - SPLASH_MS
  }
  const openEmpty = async () => {
    const context = await newPhone(world.browser)
    const page = await context.newPage()
    await slowDown(page)
    await page.goto(`${world.benchOrigin}/kit/empty.html`, { waitUntil: 'commit' })
    await page.getByRole('checkbox').waitFor()
    const took = await page.evaluate(() => performance.now())
    await context.close()
    return took
  }
  const [sky, empty] = await inTurns(9, openSky, openEmpty)
  return { sky, empty, afterLogo: median(afterLogo) }
}

/** What the server is asked for until the sky stands, on a line that takes its time. */
async function countRequests(world, device) {
  const farAway = async (page) => {
    const session = await page.context().newCDPSession(page)
    await session.send('Network.enable')
    const speed = { offline: false, downloadThroughput: -1, uploadThroughput: -1 }
    await session.send('Network.emulateNetworkConditions', { ...speed, latency: LINE_MS })
  }
  const before = world.asked.length
  const { context } = await openMorning(world, device, farAway)
  const count = world.asked.length - before
  await context.close()
  return count
}

/** Somebody whose worker has had the time to bring all to the device. */
async function openWithWorker({ browser, origin }, storageState) {
  const context = await newPhone(browser, { storageState })
  const page = await context.newPage()
  await page.goto(origin)
  await page.waitForTimeout(KEPT_MS)
  return context
}

/** Code and own pictures that are asked for although the device has them. */
async function countFilesDespiteWorker({ origin, asked }, context) {
  const before = asked.length
  const page = await context.newPage()
  await page.addInitScript(watchStart)
  await page.goto(origin)
  await page.evaluate(() => globalThis.start)
  const files = asked.slice(before).filter((path) => /^\/(code\/|assets\/.*\?)/.test(path))
  await context.close()
  return files.length
}

/** Milliseconds from the first tap on a tab until it shines, and until its page is drawn. */
async function tapTab(page, name) {
  await page.evaluate(() => {
    const drawn = (isThere) =>
      new Promise((done) => {
        const look = () => {
          if (!isThere()) return requestAnimationFrame(look)
          // A message comes right after this frame, before any timer that others have set.
          const { port1, port2 } = new MessageChannel()
          port1.onmessage = () => done(performance.now())
          port2.postMessage(null)
        }
        requestAnimationFrame(look)
      })
    const tabs = document.querySelectorAll('.main-tab').length
    globalThis.tapped = new Promise((done) => {
      const hear = async ({ target, timeStamp }) => {
        const tab = target.closest('[role="tab"]')
        const shines = drawn(() => tab.ariaSelected === 'true')
        const stands = drawn(() => document.querySelectorAll('.main-tab').length > tabs)
        done([(await shines) - timeStamp, (await stands) - timeStamp])
      }
      addEventListener('click', hear, { once: true, capture: true })
    })
  })
  await page.getByRole('tab', { name }).tap()
  return page.evaluate(() => globalThis.tapped)
}

/** All tabs on three phones, one after the other; what they wait for they wait for together. */
async function tapTabs(world, device) {
  const phones = await times(3, () => openMorning(world, device, async () => {}))
  const pages = phones.map(({ page }) => page)
  // Whatever greets people goes, and the code of the other pages comes.
  const calmDown = async (seconds) => {
    for (let at = 0; at < seconds; at++) {
      await pages[0].waitForTimeout(1000)
      for (const page of pages) await page.keyboard.press('Escape')
    }
    await pages[0].waitForTimeout(500)
  }
  await calmDown(6)
  for (const page of pages) await slowDown(page)
  const taken = []
  for (const name of ['派对', '广场', '消息', '我的']) {
    for (const page of pages) {
      taken.push(await tapTab(page, name))
      await page.waitForTimeout(500)
    }
    await calmDown(1)
  }
  for (const { context } of phones) await context.close()
  return taken
}

export default async function measureMorning(world) {
  const device = await signInOnce(world)
  const { sky, empty, afterLogo } = await measureSky(world, device)
  const requests = await countRequests(world, device)
  // The worker has done its work long before the first tab is tapped.
  const [kept, taps] = await Promise.all([openWithWorker(world, device), tapTabs(world, device)])
  const files = await countFilesDespiteWorker(world, kept)
  return [
    { what: 'tabs and balloons after the logo has had its time, 4 × slower', ours: afterLogo, unit: 'ms', limit: 150 },
    {
      what: 'tabs and balloons at a daily start without that time, 4 × slower',
      ours: sky,
      unit: 'ms',
      beside: ['an empty page', empty],
      limit: empty + 350,
    },
    { what: 'requests until then', ours: requests, unit: '', limit: 40 },
    { what: 'files asked for although the device has them', ours: files, unit: '', limit: 0 },
    {
      what: 'a tab shines after its first tap, 4 × slower',
      ours: median(taps.map(([shines]) => shines)),
      unit: 'ms',
      limit: 32,
    },
    {
      what: 'its page is drawn, 4 × slower',
      ours: median(taps.map(([, stands]) => stands)),
      unit: 'ms',
      limit: 100,
    },
  ]
}
