// Whether closed pages are really gone, and how fast records are read.
import { median, newPhone, times } from './phone.mjs'

export async function openApp(browser, benchOrigin) {
  const context = await newPhone(browser)
  const page = await context.newPage()
  await page.goto(`${benchOrigin}/app.html`)
  await page.getByText('同意并进入').click()
  await page.getByText('其他号码登录').click()
  return { context, page }
}

/** Opens and closes the settings `count` times, each until it has come to rest. */
const openAndClose = (page, count) =>
  page.evaluate(async (rounds) => {
    const { navigateTo, goBack, layers } = globalThis.inside
    const rest = (ms) => new Promise((soon) => setTimeout(soon, ms))
    for (let at = 0; at < rounds; at++) {
      navigateTo('/setting')
      await layers.value.at(-1).slot.ready
      await rest(20)
      goBack()
      await rest(20)
    }
    await rest(500)
  }, count)

export async function heapAfterCollection(session) {
  for (let at = 0; at < 3; at++) await session.send('HeapProfiler.collectGarbage')
  return (await session.send('Runtime.getHeapUsage')).usedSize / 1e6
}

export async function measurePages({ browser, benchOrigin }) {
  const { context, page } = await openApp(browser, benchOrigin)
  const session = await context.newCDPSession(page)
  const standing = () => page.evaluate(() => globalThis.inside.Controller.open)
  await openAndClose(page, 50)
  const [openBefore, heapBefore] = [await standing(), await heapAfterCollection(session)]
  await openAndClose(page, 200)
  const [openAfter, heapAfter] = [await standing(), await heapAfterCollection(session)]
  await context.close()
  return [
    { what: 'controllers left after 200 pages', ours: openAfter - openBefore, unit: '', limit: 0 },
    {
      what: 'heap after 200 pages',
      ours: heapAfter,
      unit: 'MB',
      beside: ['before', heapBefore],
      limit: heapBefore * 1.05,
    },
  ]
}

export async function measureModels({ browser, benchOrigin }) {
  const { context, page } = await openApp(browser, benchOrigin)
  const rounds = await times(9, () =>
    page.evaluate(() => {
      const { UserInfoModel } = globalThis.inside
      const user = (id) => ({
        ...UserInfoModel.of({
          userId: id,
          nickname: `小满${id}`,
          avatar: `https://cdn.example/image/${id}.jpg`,
        }).toJson(),
        short_intro: '把日子过成温柔的歌，听见你的声音就很开心',
        public_id: String(80_000_000 + id),
        medal_ids: [1, 2, 3],
        tags: [1, 2],
      })
      const text = JSON.stringify(Array.from({ length: 1000 }, (_, at) => user(at)))
      const clock = (run) => {
        for (let at = 0; at < 20; at++) run()
        const from = performance.now()
        for (let at = 0; at < 20; at++) run()
        return (performance.now() - from) / 20
      }
      const records = JSON.parse(text)
      return {
        parse: clock(() => JSON.parse(text)),
        read: clock(() => records.map((one) => UserInfoModel.fromJson(one))),
      }
    }),
  )
  await context.close()
  const [ours, parse] = [median(rounds.map((one) => one.read)), median(rounds.map((one) => one.parse))]
  return [
    {
      what: 'reading 1,000 users of a list',
      ours,
      unit: 'ms',
      beside: ['JSON.parse of their text', parse],
      limit: parse,
    },
  ]
}
