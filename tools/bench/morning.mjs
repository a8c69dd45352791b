// The start of somebody who is signed in, every day: until the sky stands.
import { openMorning, signInOnce, watchStart } from './kit/morning.mjs'
import { fully, inTurns, median, newPhone, slowDown } from './kit/phone.mjs'

/** The logo is shown for this long, whatever the machine. */
const SPLASH_MS = 600
/** There and back, on an ordinary phone's connection. */
const LINE_MS = 150
/** The worker begins after 2 s, and has brought all by then. */
const KEPT_MS = 15_000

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

/** What the server is asked for until the sky stands, on a connection that takes its time. */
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
  await page.waitForTimeout(fully(KEPT_MS))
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

export default async function measureMorning(world) {
  const device = await signInOnce(world)
  const { sky, empty, afterLogo } = await measureSky(world, device)
  return [
    { what: 'tabs and balloons after the logo has had its time, 4 × slower', ours: afterLogo, unit: 'ms', limit: 150 },
    {
      what: 'tabs and balloons at a daily start without that time, 4 × slower',
      ours: sky,
      unit: 'ms',
      beside: ['an empty page', empty],
      limit: empty + 350,
    },
  ]
}

export async function count(world) {
  const device = await signInOnce(world)
  const requests = await countRequests(world, device)
  const files = await countFilesDespiteWorker(world, await openWithWorker(world, device))
  return [
    { what: 'requests until tabs and balloons are there', ours: requests, unit: '', limit: 40 },
    { what: 'files asked for although the device has them', ours: files, unit: '', limit: 0 },
  ]
}
