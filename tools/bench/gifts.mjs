// Whether gifts play smoothly, soon and without a trace, and how soon their panel stands there.
import { readFileSync } from 'node:fs'
import { LATE_MS, lateFrames } from './kit/lateFrames.mjs'
import { inTurns, median, openSignedIn, slowDown, times } from './kit/phone.mjs'

/**
 * `playEffect` counts the frames handed to a worker; 62 less that count is what was left out. With
 * 58 it is 4, within the limit of 6.2.
 */
const FRAMES = 62
const MANY = 100

/** Megabytes that the page's process holds; null where the system does not tell. */
async function memoryOf(browser) {
  // Processes belong to the browser, not to a page, so the session is opened on the browser
  // itself.
  const session = await browser.newBrowserCDPSession()
  const { processInfo } = await session.send('SystemInfo.getProcessInfo')
  await session.detach()
  try {
    // The id is the system's own process number, and VmRSS is given in kB. Where there is no /proc
    // the read throws, which ends in null.
    const sizes = processInfo
      .filter(({ type }) => type === 'renderer')
      .map(({ id }) => Number(/VmRSS:\s+(\d+)/.exec(readFileSync(`/proc/${id}/status`, 'utf8'))[1]))
    // The largest counts if there are several renderers; 250,000 kB become 250 MB.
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
    // Played to its end before anything is measured, so what only a first effect has to load or
    // start is in no figure.
    await playEffect()
  })
  return opened
}

/** In a browser of its own: only so can the page's process be told from others. */
async function memoryAfter(world, play) {
  const browser = await world.openBrowser()
  const { page } = await openPerson({ ...world, browser })
  // After `openPerson`, so the first effect still ran at normal speed; the plays that follow run
  // 16 times faster.
  await page.evaluate(() => globalThis.inside.hurry(16))
  // Called without arguments, so `playPlainly` too plays its video to the end.
  await times(MANY, () => page.evaluate((name) => globalThis.inside[name](), play))
  const memory = await memoryOf(browser)
  await browser.close()
  return memory
}

export default async function measureGifts(world) {
  const { context, page } = await openPerson(world)
  await slowDown(page)
  // All three take turns within a round, so a slow spell of the machine touches each of them.
  const rounds = await times(5, async () => ({
    under: await lateFrames(page, 'playEffect'),
    without: await lateFrames(page),
    plain: await page.evaluate(() => globalThis.inside.playPlainly(false)),
  }))
  // Each figure gets a median of its own; two of them may come from different rounds.
  const middle = (pick) => median(rounds.map(pick))
  const [panel, empty] = await inTurns(
    5,
    () => page.evaluate(() => globalThis.inside.openPanel()),
    () => page.evaluate(() => globalThis.inside.openEmpty()),
  )
  await context.close()
  const [late, lateWithout] = [middle(({ under }) => under.late), middle(({ without }) => without.late)]
  const [wait, plainWait] = [middle(({ under }) => under.result.wait), middle(({ plain }) => plain)]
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
      ours: FRAMES - middle(({ under }) => under.result.count),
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
  // Without both figures there is nothing to compare, so the line is left out rather than failed.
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
