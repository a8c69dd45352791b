// What it costs that web pages stand in the app, and ask it for things.
import { gzipSync } from 'node:zlib'
import { countResources, leftAfter } from './kit/countResources.mjs'
import { noteTraffic } from './kit/noteTraffic.mjs'
import { inTurns, newPhone, openSignedIn, slowDown, times } from './kit/phone.mjs'

const MANY = 200

/** Milliseconds from opening the levels page until it greets the app. */
async function untilHandshake(page) {
  const took = await page.evaluate(async () => {
    const { navigateTo } = globalThis.inside
    const from = performance.now()
    // Listens before the page is opened, so that an early greeting is not missed. The first
    // message of whatever kind ends the wait.
    const greeted = new Promise((done) =>
      addEventListener('message', () => done(performance.now() - from), { once: true }),
    )
    navigateTo('/web', { arguments: { url: '/levels' } })
    return greeted
  })
  // Goes back only after the time was taken, so that leaving is not part of it and the next call
  // opens the page afresh.
  await page.evaluate(() => globalThis.inside.goBackAtRest())
  return took
}

/** The same page opened by itself, until its scripts have run. */
async function untilReady(page, address) {
  await page.goto(address)
  // The browser counts this from the start of the navigation, so the time that `goto` goes on
  // waiting after it does not enter.
  return page.evaluate(() => performance.getEntriesByType('navigation')[0].domContentLoadedEventEnd)
}

/** Asks for many people at once. Milliseconds until all are there, and each is the one who was asked for. */
const askForMany = (frame, ask) =>
  frame.evaluate(
    async ([count, source]) => {
      // Functions can't be passed into a page: the question comes as source text and becomes a
      // function again here. It may therefore use nothing but its argument and the globals of the
      // page it runs in.
      const askFor = new Function(`return ${source}`)()
      // Goes round twenty people, 10001 to 10020: with 200 questions each of them is asked for ten
      // times.
      const ids = Array.from({ length: count }, (_, at) => 10_001 + (at % 20))
      const from = performance.now()
      const answers = await Promise.all(ids.map(askFor))
      const took = performance.now() - from
      // `Promise.all` keeps the order of the questions, so answers can be compared by position,
      // whichever came first.
      if (answers.some((id, at) => id !== ids[at])) throw new Error('an answer went to another question')
      return took
    },
    [MANY, String(ask)],
  )

const byPage = async (id) => (await globalThis.pelmo.httpGet(`/api/v1/user/detail?user_id=${id}`)).data.data.user_id
const byApp = async (id) =>
  (await globalThis.inside.AppRequest.get('/api/v1/user/detail', { queryParameters: { user_id: id } })).rawData.data
    .user_id

async function measureRequests(page) {
  await page.evaluate(() => void globalThis.inside.navigateTo('/web', { arguments: { url: '/pages/tryout' } }))
  const frame = await (await page.waitForSelector('iframe')).contentFrame()
  // The frame is there before its page is ready: requests wait until the page has marked its root
  // element.
  await frame.waitForFunction(() => document.documentElement.dataset.app === '')
  const took = await inTurns(
    5,
    () => askForMany(frame, byPage),
    () => askForMany(page, byApp),
  )
  await page.evaluate(() => globalThis.inside.goBack())
  return took
}

async function openAndClose(page, count) {
  await times(count, () =>
    page.evaluate(async () => {
      const { navigateTo, goBack } = globalThis.inside
      const greeted = new Promise((done) => addEventListener('message', done, { once: true }))
      navigateTo('/web', { arguments: { url: '/levels' } })
      await greeted
      goBack()
      await new Promise((soon) => setTimeout(soon, 20))
    }),
  )
  // Leaves time for the last pages to be taken down before the caller counts anything.
  await page.waitForTimeout(500)
}

/** Kilobytes of the code for web pages that come before the first pages stand. */
async function travelledEarly({ browser, origin }) {
  const context = await newPhone(browser)
  const page = await context.newPage()
  // Noting begins before the first navigation, so that requests of the very start are included.
  const travelled = noteTraffic(context, (request) => /WebPage|pelmo/.test(request.url()))
  await page.goto(origin)
  await page.getByText('同意并进入').click()
  await page.getByText('其他号码登录').click()
  await page.getByText('手机号登录').waitFor()
  const kilobytes = await travelled()
  await context.close()
  return kilobytes
}

export default async function measureWeb(world) {
  const { context, page } = await openSignedIn(world, 'web')
  // The page by itself gets a phone of its own, slowed down like the other, so that the two times
  // can be compared.
  const alone = await (await newPhone(world.browser)).newPage()
  await Promise.all([slowDown(page), slowDown(alone)])
  const levels = `${world.benchOrigin.replace('localhost', '127.0.0.1')}/levels`
  // One opening that is not counted keeps first-time costs out of the nine rounds.
  await untilHandshake(page)
  const [hello, ready] = await inTurns(
    9,
    () => untilHandshake(page),
    () => untilReady(alone, levels),
  )
  const [asked, askedPlainly] = await measureRequests(page)
  await alone.context().close()
  await context.close()

  // The limits move with what was measured beside them: if the app's own 200 requests take 300 ms,
  // those of the web page may take 700.
  return [
    {
      what: 'a web page greets the app, 4 × slower',
      ours: hello,
      unit: 'ms',
      beside: ['the same page by itself', ready],
      limit: ready + 100,
    },
    {
      what: `${MANY} requests of a web page at once, 4 × slower`,
      ours: asked,
      unit: 'ms',
      beside: ["the app's own", askedPlainly],
      limit: askedPlainly + 2 * MANY, // two milliseconds for each
    },
  ]
}

/**
 * The first hundred openings come before any count, so that what is made once and then kept is
 * there already. The difference between the counts is what the second hundred left behind.
 */
async function measureClosing(world) {
  const { context, page } = await openSignedIn(world, 'web')
  await openAndClose(page, 100)
  const before = await countResources(page)
  await openAndClose(page, 100)
  const after = await countResources(page)
  await context.close()
  return leftAfter('100 web pages', before, after)
}

/**
 * A limit of 0 means that any code for web pages loaded before the login page is too much. The
 * script's size is worked out by compressing its text here, in thousands of bytes, however the
 * server sends it.
 */
export async function count(world) {
  const [early, left] = await Promise.all([travelledEarly(world), measureClosing(world)])
  const script = await (await fetch(`${world.origin}/pelmo.js`)).text()
  return [
    { what: 'code for web pages before the login page', ours: early, unit: 'kB', limit: 0 },
    { what: 'what a web page loads to speak with the app', ours: gzipSync(script).length / 1000, unit: 'kB', limit: 4 },
    ...left,
  ]
}
