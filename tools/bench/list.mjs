// Whether a long list moves like a plain one, and whether a chat of 10,000 opens like one of 20.
import { heapAfterCollection } from './pages.mjs'
import { median, newPhone, slowDown, times } from './phone.mjs'

/** A thumb flings no faster, in pixels a second. */
const SPEED = 6000

/** Moves a list down from where it stands. */
const scrollOn = (page, seconds, speed = SPEED) =>
  page.evaluate(
    async ([speed, ms]) => {
      const area = document.querySelector('.scroll-area')
      const from = area.scrollTop
      const begin = performance.now()
      for (let past = 0; past < ms; past = performance.now() - begin) {
        area.scrollTop = from + (speed * past) / 1000
        await new Promise(requestAnimationFrame)
      }
    },
    [speed, seconds * 1000],
  )

async function openList(browser, benchOrigin, which) {
  const context = await newPhone(browser)
  const page = await context.newPage()
  await page.goto(`${benchOrigin}/list.html?${which}`)
  const session = await context.newCDPSession(page)
  await session.send('Performance.enable')
  const before = await heapAfterCollection(session)
  await page.evaluate(() => globalThis.showPeople())
  await page.getByText('小满1', { exact: true }).waitFor()
  // The second time, the engine has read all the code.
  await scrollOn(page, 2)
  const worked = async () => {
    const { metrics } = await session.send('Performance.getMetrics')
    return metrics.find(({ name }) => name === 'TaskDuration').value * 1000
  }
  return {
    context,
    page,
    heapOfList: async () => (await heapAfterCollection(session)) - before,
    /** How long the main thread works in each second of a movement, in milliseconds. */
    busy: async () => {
      const from = await worked()
      await scrollOn(page, 2)
      return ((await worked()) - from) / 2
    },
  }
}

/** One after the other, so that both meet the same machine. */
async function busyBesidePlain(browser, benchOrigin) {
  const plain = await openList(browser, benchOrigin, 'count=3000&plain')
  const ours = await openList(browser, benchOrigin, 'count=3000')
  const rounds = await times(7, async () => ({ plain: await plain.busy(), ours: await ours.busy() }))
  await plain.context.close()
  await ours.context.close()
  return [median(rounds.map((one) => one.ours)), median(rounds.map((one) => one.plain))]
}

async function heapOf(browser, benchOrigin, count) {
  const { context, page, heapOfList } = await openList(browser, benchOrigin, `count=${count}`)
  await scrollOn(page, count / 400, 30_000)
  const heap = await heapOfList()
  await context.close()
  return heap
}

/** Milliseconds until the last message of a chat can be seen, 4 × slower. */
async function openChat(browser, benchOrigin, count) {
  const context = await newPhone(browser)
  const page = await context.newPage()
  await page.goto(`${benchOrigin}/chat.html?count=${count}`)
  await slowDown(page, 4)
  const took = await page.evaluate(async () => {
    const nextFrame = () => new Promise(requestAnimationFrame)
    await nextFrame()
    const from = performance.now()
    globalThis.showChat()
    const isSeen = () => {
      const last = document.querySelector(`[data-id="${globalThis.newest()}"]`)?.getBoundingClientRect().bottom
      return last <= document.querySelector('.scroll-area').getBoundingClientRect().bottom
    }
    while (!isSeen()) await nextFrame()
    await nextFrame()
    return performance.now() - from
  })
  await context.close()
  return took
}

export async function measureList({ browser, benchOrigin }) {
  const [busy, plain] = await busyBesidePlain(browser, benchOrigin)
  const [long, short] = [await heapOf(browser, benchOrigin, 10_000), await heapOf(browser, benchOrigin, 200)]
  const chats = await times(5, async () => ({
    long: await openChat(browser, benchOrigin, 10_000),
    short: await openChat(browser, benchOrigin, 20),
  }))
  const [longChat, shortChat] = [median(chats.map((one) => one.long)), median(chats.map((one) => one.short))]
  return [
    {
      what: `main thread in each second through 3,000 people at ${SPEED} pixels a second`,
      ours: busy,
      unit: 'ms',
      beside: ['a plain list', plain],
      limit: plain * 2,
    },
    {
      what: 'heap of a list of 10,000 without its people',
      ours: long,
      unit: 'MB',
      beside: ['of 200 people', short],
      limit: short + 1.5,
    },
    {
      what: 'a chat of 10,000 opens at its end, 4 × slower',
      ours: longChat,
      unit: 'ms',
      beside: ['one of 20', shortChat],
      limit: shortChat * 1.5,
    },
  ]
}
