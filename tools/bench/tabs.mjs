// The first tap on each tab of the main page.
import { openMorning, signInOnce } from './kit/morning.mjs'
import { fully, median, newPhone, slowDown, times } from './kit/phone.mjs'

const NAMES = ['派对', '广场', '消息', '我的']
/** Until the code of all tabs is there, and whatever greets people has come and been closed. */
const GREETED_MS = 6000
const REST_MS = 300
/** How long a finger stays down. */
const PRESSED_MS = 80
/** The browser tells of no answer that took less. */
const SHORTEST_MS = 16

async function closeGreetings(page, ms) {
  for (let left = ms; left > 0; left -= REST_MS) {
    await page.keyboard.press('Escape')
    await page.waitForTimeout(REST_MS)
  }
}

/** Milliseconds from a finger's touch, and from its lifting, until the browser has drawn the answer. */
async function tap(page, session, button) {
  const { x, y, width, height } = await button.boundingBox()
  await page.evaluate((durationThreshold) => {
    globalThis.took = {}
    globalThis.observer ??= new PerformanceObserver((list) => {
      for (const { name, duration } of list.getEntries()) globalThis.took[name] = duration
    })
    globalThis.observer.observe({ type: 'event', durationThreshold })
  }, SHORTEST_MS)
  const touch = (type, ...touchPoints) => session.send('Input.dispatchTouchEvent', { type, touchPoints })
  await touch('touchStart', { x: x + width / 2, y: y + height / 2 })
  await page.waitForTimeout(PRESSED_MS)
  await touch('touchEnd')
  await page.waitForTimeout(2 * REST_MS)
  const { pointerdown = SHORTEST_MS, click = SHORTEST_MS } = await page.evaluate(() => globalThis.took)
  return [pointerdown, click]
}

async function tapTabs(world, device) {
  const { context, page } = await openMorning(world, device, async () => {})
  await closeGreetings(page, fully(GREETED_MS))
  const session = await slowDown(page)
  const taken = []
  for (const name of NAMES) {
    taken.push(await tap(page, session, page.getByRole('tab', { name }).last()))
    await closeGreetings(page, 2 * REST_MS) // some tabs greet people, too
  }
  await context.close()
  return taken
}

/** Buttons alone on a page, that change their colour. */
async function tapPlainly({ browser }) {
  const context = await newPhone(browser)
  const page = await context.newPage()
  await page.setContent(`<meta name="viewport" content="width=device-width">
    <button onpointerdown="style.color = 'red'" onclick="style.color = 'green'">${NAMES}</button>`)
  const session = await slowDown(page)
  const taken = await times(NAMES.length, () => tap(page, session, page.getByRole('button')))
  await context.close()
  return taken
}

export default async function measureTabs(world) {
  const device = await signInOnce(world)
  // One phone at a time: all skies of a browser are drawn by one thread.
  const rounds = await times(3, async () => [await tapTabs(world, device), await tapPlainly(world)])
  const middle = (which, at) => median(rounds.flatMap((round) => round[which].map((taken) => taken[at])))
  const line = (what, at, most) => {
    const plain = middle(1, at)
    return { what, ours: middle(0, at), unit: 'ms', beside: ['a bare button', plain], limit: plain + most }
  }
  return [
    line('a tab shines under a finger, 4 × slower', 0, 48),
    line('its page is drawn after the first tap, 4 × slower', 1, 70),
  ]
}
