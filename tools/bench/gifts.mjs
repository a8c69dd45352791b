// Whether gifts play smoothly, soon and without a trace, and how soon their panel stands there.
import { readFileSync } from 'node:fs'
import { inTurns, median, openSignedIn, slowDown, times } from './kit/phone.mjs'

const LATE_MS = 32
const FRAMES = 62
const MANY = 100

/** The share of frames of the page that come late while something runs, in per cent. */
const lateFrames = (page, run) =>
  page.evaluate(
    async ([name, late]) => {
      let isOver = false
      const running = (name ? globalThis.inside[name]() : new Promise((soon) => setTimeout(soon, 1500))).then(
        (result) => {
          isOver = true
          return result
        },
      )
      const frames = []
      const nextFrame = () => new Promise(requestAnimationFrame)
      for (let last = await nextFrame(); !isOver; ) {
        const now = await nextFrame()
        frames.push(now - last)
        last = now
      }
      return { ...(await running), late: (frames.filter((ms) => ms > late).length / frames.length) * 100 }
    },
    [run, LATE_MS],
  )

/** Megabytes that the page's process holds; null where the system does not tell. */
async function memoryOf(browser) {
  const session = await browser.newBrowserCDPSession()
  const { processInfo } = await session.send('SystemInfo.getProcessInfo')
  await session.detach()
  try {
    const sizes = processInfo
      .filter(({ type }) => type === 'renderer')
      .map(({ id }) => Number(/VmRSS:\s+(\d+)/.exec(readFileSync(`/proc/${id}/status`, 'utf8'))[1]))
    return Math.max(...sizes) / 1000
  } catch {
    return null
  }
}

async function openPerson(world) {
  const opened = await openSignedIn(world, 'gifts')
  await opened.page.evaluate(async () => {
    const { navigateTo, showPlayer, playEffect } = globalThis.inside
    void navigateTo('/personal', { arguments: 10_012 })
    showPlayer()
    await playEffect()
  })
  return opened
}

/** In a browser of its own: only so can the page's process be told from others. */
async function memoryAfter(world, play) {
  const browser = await world.openBrowser()
  const { page } = await openPerson({ ...world, browser })
  await page.evaluate(() => globalThis.inside.hurry(16))
  for (let at = 0; at < MANY; at++) await page.evaluate((name) => globalThis.inside[name](), play)
  const memory = await memoryOf(browser)
  await browser.close()
  return memory
}

export default async function measureGifts(world) {
  const { context, page } = await openPerson(world)
  await slowDown(page)
  const rounds = await times(5, async () => ({
    under: await lateFrames(page, 'playEffect'),
    without: await lateFrames(page, null),
    plain: await page.evaluate(() => globalThis.inside.playPlainly(false)),
  }))
  const middle = (pick) => median(rounds.map(pick))
  const [panel, empty] = await inTurns(
    5,
    () => page.evaluate(() => globalThis.inside.openPanel()),
    () => page.evaluate(() => globalThis.inside.openEmpty()),
  )
  await context.close()
  const [late, lateWithout] = [middle(({ under }) => under.late), middle(({ without }) => without.late)]
  const [wait, plainWait] = [middle(({ under }) => under.wait), middle(({ plain }) => plain)]
  return [
    {
      what: `frames over ${LATE_MS} ms of a page under an effect, 4 × slower`,
      ours: late,
      unit: '%',
      beside: ['without it', lateWithout],
      limit: lateWithout + 3,
    },
    {
      what: `frames of ${FRAMES} that an effect leaves out`,
      ours: FRAMES - middle(({ under }) => under.count),
      unit: '',
      limit: FRAMES / 10,
    },
    {
      what: 'from the answer to the first frame, 4 × slower',
      ours: wait,
      unit: 'ms',
      beside: ['a bare video', plainWait],
      limit: plainWait + 100,
    },
    {
      what: 'a panel of 60 gifts, 4 × slower',
      ours: panel,
      unit: 'ms',
      beside: ['an empty sheet', empty],
      limit: empty + 100,
    },
  ]
}

export async function count(world) {
  const [held, plainHeld] = await Promise.all(['playEffect', 'playPlainly'].map((play) => memoryAfter(world, play)))
  if (!held || !plainHeld) return []
  return [
    {
      what: `memory after ${MANY} effects`,
      ours: held,
      unit: 'MB',
      beside: ['after as many bare videos', plainHeld],
      limit: plainHeld + 50,
    },
  ]
}
