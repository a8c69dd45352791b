// Whether close relations are as quick as what they are built of, and leave nothing behind.
import { leftBehind } from './kit/leftBehind.mjs'
import { inTurns, openSignedIn, slowDown } from './kit/phone.mjs'

/** They are bound when the world begins. */
const PEOPLE = [
  { phone: '13800000001', id: 10_001 },
  { phone: '13800000005', id: 10_002 },
]
const [ME, PARTNER] = PEOPLE.map(({ id }) => id)
/**
 * Gives '10001-10002', the id under which the release of this pair is asked for.
 */
const UNION = `${ME}-${PARTNER}`

/** How far the page of somebody with a CP moves by itself, as browsers count it: 0 is not at all. */
async function measureShifts(world) {
  const { context, page } = await openSignedIn(world, 'relation')
  // The CP comes long after the page.
  let letCome
  // Requests for relations wait on this promise. Once it is resolved, later ones pass straight
  // through as well.
  const pageRests = new Promise((resolve) => {
    letCome = resolve
  })
  await page.route('**/intimacy/v1/relations*', async (route) => {
    await pageRests
    await route.continue()
  })
  async function open(id) {
    // `void` keeps the promise of the navigation from being returned, so the evaluation ends at
    // once and the waiting is left to the two lines below.
    await page.evaluate((id) => void globalThis.inside.openPerson(id), id)
    await page.locator('.layer[data-name^="/personal"]').waitFor()
    await page.evaluate(() => globalThis.inside.atRest())
  }
  await open(10_006)
  await page.evaluate(() => globalThis.inside.goBackAtRest())
  await open(10_002)
  // The handle keeps the array alive inside the page while the observer goes on filling it.
  // Observing starts only now, with the page at rest, so shifts from opening it are left out.
  const moved = await page.evaluateHandle(() => {
    const shifts = []
    new PerformanceObserver((list) => shifts.push(...list.getEntries())).observe({ type: 'layout-shift' })
    return shifts
  })
  letCome()
  await page.locator('[data-name^="/personal"] [aria-label^="CP关系"].app-button').waitFor()
  await page.evaluate(() => globalThis.inside.atRest())
  // Adds up the shifts: 0.02 and 0.03 give 0.05, and an empty list gives 0.
  const shift = await moved.evaluate((shifts) => shifts.reduce((sum, { value }) => sum + value, 0))
  await context.close()
  return shift
}

/** Milliseconds until a sheet shows `text` after a tap on a button of the page below. */
async function measureNook(world) {
  const { context, page } = await openSignedIn(world, 'relation')
  await page.evaluate(() => void globalThis.inside.openPerson(10_002))
  await page.getByRole('button', { name: '去亲密小窝' }).waitFor()
  await page.waitForTimeout(1000)
  await slowDown(page)
  // Gives a function that can be run again and again. Click and clock both live inside the page,
  // so the way between the test driver and the browser is not part of the time.
  const timed = (label, name, text) => () =>
    page.evaluate(
      async ([label, name, text]) => {
        const { until, goBackAtRest } = globalThis.inside
        const took = await until(
          () => document.querySelector(`[aria-label="${label}"]`).click(),
          () => document.querySelector(`[data-name="${name}"]`)?.textContent.includes(text),
        )
        await goBackAtRest()
        return took
      },
      [label, name, text],
    )
  const nook = timed('去亲密小窝', '/relation_nook_sheet', '至今')
  // This run is thrown away: the figure is for a nook that was seen before, so the first opening
  // must not be among the timed ones.
  await nook()
  const times = await inTurns(7, nook, timed('更多', '/more_options_sheet', '举报'))
  await context.close()
  return times
}

async function measureLists(world) {
  const { context, page } = await openSignedIn(world, 'relation')
  await slowDown(page)
  const lists = () =>
    page.evaluate(async () => {
      const { until, openLists, goBackAtRest } = globalThis.inside
      const took = await until(openLists, () =>
        document.querySelector('[data-name="/followFansList"] [aria-label="聊一聊"]'),
      )
      await goBackAtRest()
      return took
    })
  // The yardstick for the lists: the three requests run together with nothing drawn, so what
  // `lists` takes beyond this is navigation and drawing.
  const requests = () =>
    page.evaluate(async () => {
      const from = performance.now()
      await globalThis.inside.fetchLists()
      return performance.now() - from
    })
  await lists()
  const times = await inTurns(7, lists, requests)
  await context.close()
  return times
}

/** From a tap in one window to what it changes in the other: a letter's answer, and a text. */
async function measureAnswer(world) {
  const windows = []
  for (const { phone } of PEOPLE) windows.push(await openSignedIn(world, 'relation', phone))
  const [from, to] = windows.map(({ page }) => page)
  await from.evaluate((peer) => globalThis.inside.openChat(peer), PARTNER)
  await to.evaluate((peer) => globalThis.inside.openChat(peer), ME)
  await world.tellCloud('rings', PEOPLE[0].phone, '10')

  /** They part, and are as close as before. */
  async function beginAnew() {
    // The letter's id comes from the one who asks and is handed to the other, who agrees to it.
    // Both steps must be done before a new invitation, since each round begins with the pair
    // bound.
    const letter = await from.evaluate((id) => globalThis.inside.askToPart(id), UNION)
    await to.evaluate((id) => globalThis.inside.agreeToPart(id), letter)
    await world.tellCloud('intimacy', ...PEOPLE.map(({ phone }) => phone), '600')
    await to.waitForTimeout(500)
  }

  // Splitting gives one piece more than there are occurrences: words found twice give 3. The same
  // sum is used before and after, so the extra one does not matter.
  const countOf = (page, words) =>
    page.evaluate((text) => document.querySelector('[data-name^="/chatDetails"]').textContent.split(text).length, words)
  // Waits for one more occurrence than before, as the words of earlier rounds are still in the
  // chat. The time includes `timeOrigin`, because `performance.now()` alone starts at a different
  // zero in each window.
  const seen = (page, words, before) =>
    page.evaluate(
      async ([text, count]) => {
        const { until } = globalThis.inside
        await until(
          () => {},
          () => document.querySelector('[data-name^="/chatDetails"]').textContent.split(text).length > count,
        )
        return performance.timeOrigin + performance.now()
      },
      [words, before],
    )
  // The order matters: count the words, start watching the other window, listen for the click, and
  // only then tap. Neither promise is awaited before the tap, since both settle only because of
  // it.
  const tap = async (page, button, other, words) => {
    const change = seen(other, words, await countOf(other, words))
    const tapped = page.evaluate(
      () =>
        new Promise((done) => {
          // Takes the time of the click event itself, so what the driver spends around the tap is
          // not counted. Capturing on the window comes before the button's own handler.
          const tell = ({ timeStamp }) => done(performance.timeOrigin + timeStamp)
          addEventListener('click', tell, { once: true, capture: true })
        }),
    )
    await button.tap()
    return (await change) - (await tapped)
  }

  let round = 0
  async function agree() {
    await beginAnew()
    // The round goes up with each invitation and chooses the ring: rounds 0, 1, 2, 3 ask for props
    // 2, 3, 4 and 2 again. `write` puts the same counter into its text.
    await from.evaluate(([peer, at]) => globalThis.inside.ask(peer, at), [PARTNER, round++])
    await to.getByRole('button', { name: '等待回应' }).tap()
    await to.waitForTimeout(500)
    return tap(to, to.getByRole('button', { name: '同意', exact: true }), from, '已同意')
  }
  async function write() {
    const words = `第${round}句`
    await to.getByRole('textbox').fill(words)
    return tap(to, to.getByRole('button', { name: '发送', exact: true }), from, words)
  }
  const times = await inTurns(7, agree, write)
  for (const { context } of windows) await context.close()
  return times
}

/** Nooks, levels and letters, one after the other. */
async function measureClosing(world) {
  const { context, page } = await openSignedIn(world, 'relation')
  await page.evaluate(async () => {
    const { inside } = globalThis
    await inside.find('IntimacyConfigService').preload()
    let at = 0
    // Each call opens the next of the three in a circle: nook, levels, letter, then the nook
    // again. The counter lives in the page, so it carries on from one call to the next.
    inside.open = () => [inside.openNook, inside.openLevels, inside.openLetter][at++ % 3]()
  })
  const figures = await leftBehind(page, 'nooks, levels and letters')
  await context.close()
  return figures
}

/**
 * The three measures run one after the other, as they are timed and would slow each other down.
 * Each limit is the yardstick plus a tolerance: options at 80 ms with 50 allowed give 130 ms.
 */
export default async function measureRelations(world) {
  const [nook, options] = await measureNook(world)
  const [lists, requests] = await measureLists(world)
  const [answer, text] = await measureAnswer(world)
  const line = (what, ours, beside, tolerance) => ({ what, ours, unit: 'ms', beside, limit: beside[1] + tolerance })
  return [
    line('a nook seen before, 4 × slower', nook, ['the sheet of options', options], 50),
    line('friends, follows and fans seen before, 4 × slower', lists, ['bare requests for them', requests], 100),
    line("from a yes to the other's letter", answer, ['a text', text], 50),
  ]
}

/**
 * Both can run at the same time, because shifts and leftovers are counted here rather than timed.
 */
export async function count(world) {
  const [shift, left] = await Promise.all([measureShifts(world), measureClosing(world)])
  return [{ what: 'what moves when a CP comes into the head of a page', ours: shift, unit: '', limit: 0 }, ...left]
}
