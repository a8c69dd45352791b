// Shared by all measures: phones, slow ones, the app open on them, and medians.
export const median = (values) => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)]

/** `npm test` lets each measure look once, to see whether all is still there that it measures. */
const isTrial = process.env.BENCH_TRIAL === '1'
/** How often or how long something is done: in a trial 1. */
export const fully = (amount) => (isTrial ? 1 : amount)

export async function times(count, run) {
  const results = []
  for (let at = 0; at < fully(count); at++) results.push(await run(at))
  return results
}

/** The medians of ours and of what it is compared with. Both run in turns, so that a busy machine slows both. */
export async function inTurns(count, ours, plain) {
  const rounds = await times(count, async () => [await ours(), await plain()])
  return [median(rounds.map(([one]) => one)), median(rounds.map(([, other]) => other))]
}

/**
 * The same at once, for what does not depend on what else the machine does: counts, and the work of a thread by its own
 * clock.
 */
export async function sideBySide(count, ...runs) {
  const rounds = await times(count, () => Promise.all(runs.map((run) => run())))
  return runs.map((_, at) => median(rounds.map((round) => round[at])))
}

const PATIENCE_MS = 60_000

/** Ends what a script in a page waits for in vain: Playwright alone ends only what it looks for itself. */
function limitWaiting(frame) {
  const { evaluate } = frame
  frame.evaluate = async (...script) => {
    let timer
    const tooLate = new Promise((_, fail) => {
      timer = setTimeout(() => fail(new Error(`a minute was not enough for\n${script[0]}`)), PATIENCE_MS)
    })
    return Promise.race([evaluate.apply(frame, script), tooLate]).finally(() => clearTimeout(timer))
  }
}

export async function newPhone(browser, options) {
  const screen = { viewport: { width: 375, height: 812 }, locale: 'zh-CN', hasTouch: true }
  const context = await browser.newContext({ ...screen, ...options })
  context.setDefaultTimeout(PATIENCE_MS)
  context.on('page', (page) => {
    limitWaiting(page.mainFrame())
    page.on('frameattached', limitWaiting)
  })
  return context
}

/** Signs a resident in by tapping, from the agreement to the main page. */
export async function signInByHand(page, origin) {
  await page.route('**/outside/carrier/**', (route) => route.abort()) // one-click login is off
  await page.goto(origin)
  await page.getByText('同意并进入').click()
  await page.getByRole('checkbox').click()
  await page.getByText('手机号登录').click()
  await page.getByRole('textbox').fill('13800000001')
  await page.getByRole('button', { name: '下一步' }).click()
  await page.getByRole('textbox', { name: '请输入验证码' }).pressSequentially('123456')
  await page.getByRole('tab', { name: '首页' }).waitFor()
}

/** A cheap phone is several times slower than this machine. */
export async function slowDown(page, rate = 4) {
  const session = await page.context().newCDPSession(page)
  await session.send('Emulation.setCPUThrottlingRate', { rate: fully(rate) })
  return session
}

/**
 * Tells for how many milliseconds the page's main thread works during `run`. "ThreadTime" leaves out what a task waits
 * for while the machine does other things, but counts the slowing down of `slowDown`: there, take "TaskDuration".
 */
export async function workMeter(page, clock = 'ThreadTime') {
  const session = await page.context().newCDPSession(page)
  await session.send('Performance.enable')
  const worked = async () => {
    const { metrics } = await session.send('Performance.getMetrics')
    return metrics.find(({ name }) => name === clock).value * 1000
  }
  return async (run) => {
    const before = await worked()
    await run()
    return (await worked()) - before
  }
}

async function openPage(browser, address) {
  const context = await newPhone(browser)
  const page = await context.newPage()
  await page.goto(address)
  await page.waitForFunction(() => globalThis.inside)
  return { context, page }
}

/** The whole app on its login page. `inside` holds what `kit/app.ts` and `PART.tsx` export. */
export async function openApp({ browser, benchOrigin }, part = '') {
  const opened = await openPage(browser, `${benchOrigin}/kit/app.html?part=${part}`)
  await opened.page.getByText('同意并进入').tap()
  await opened.page.getByText('其他号码登录').tap()
  return opened
}

/** The same, with a resident signed in. */
export async function openSignedIn(world, part, phone = '13800000001') {
  const opened = await openApp(world, part)
  await opened.page.evaluate(async (identifier) => {
    const { find, requestLogin } = globalThis.inside
    const login = await requestLogin('phone', { identifier, verifyCode: '123456' })
    find('UserStore').setToken(login.data)
  }, phone)
  return opened
}

/** An empty page with the app's styles: `inside` holds what `PART.tsx` exports. */
export const openPart = ({ browser, benchOrigin }, part, query = '') =>
  openPage(browser, `${benchOrigin}/kit/part.html?part=${part}&${query}`)

/** Megabytes that the page holds. What the browser compiles of its code comes and goes, and is left out. */
export async function heapOf(page) {
  if (isTrial) return 0
  const session = await page.context().newCDPSession(page)
  let text = ''
  session.on('HeapProfiler.addHeapSnapshotChunk', ({ chunk }) => {
    text += chunk
  })
  await session.send('HeapProfiler.takeHeapSnapshot')
  await session.detach()
  const { snapshot, nodes } = JSON.parse(text)
  const { node_fields: fields, node_types: types } = snapshot.meta
  const [type, size] = [fields.indexOf('type'), fields.indexOf('self_size')]
  let bytes = 0
  for (let at = 0; at < nodes.length; at += fields.length) {
    if (!['code', 'native'].includes(types[type][nodes[at + type]])) bytes += nodes[at + size]
  }
  return bytes / 1e6
}
