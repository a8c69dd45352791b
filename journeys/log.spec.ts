/*
 * These journeys check what can be learnt from afar about a phone. The first has the cloud fetch
 * the log of a running app and reads the start and a page change in it. The second throws an error
 * while `/outside/crashes` is blocked, waits until the report lies in the page's own database, and
 * expects it to be sent after a reload.
 */
import { cloud, expect, test } from './journey'
import { openByLink, signIn } from './people'

test('who runs the app can read what happened on a phone', async ({ page }) => {
  const { phone } = await signIn(page)
  // Each poll has the log fetched again, as one fetched before would lack the later lines.
  const fetchLog = () => {
    cloud.tell('fetch-log', phone)
    return cloud.tell('read-log', phone)
  }
  await page.goto('/')
  await expect.poll(fetchLog).toContain('Lumiq 1.0.0') // it begins soon after the start
  await openByLink(page, 'setting')
  await expect.poll(fetchLog).toContain('页面推入: /setting')
})

test('a crash is reported, however long the story, and after the next start where there was no way', async ({
  page,
}) => {
  await signIn(page)
  await page.goto('/')
  await page.route('**/outside/crashes', (route) => route.abort())
  // Waiting begins before the crash, or the failed request could pass unnoticed.
  const failed = page.waitForEvent('requestfailed', (request) => request.url().endsWith('/outside/crashes'))
  await page.evaluate(() => {
    // Thrown from a timer the error stays uncaught in the page. Thrown directly, it would reject
    // `evaluate` and end the test here.
    setTimeout(() => {
      // Five characters 20,000 times make a message of 100,000 characters.
      throw new Error('long '.repeat(20_000))
    })
  })
  await failed
  await expect.poll(() => page.evaluate(isCrashKept)).toBe(true) // a busy machine writes later than it sends
  // The way has to be open again before the reload, when the kept report is sent.
  await page.unrouteAll()
  const report = page.waitForResponse('**/outside/crashes')
  await page.reload()
  expect((await report).ok()).toBe(true)
})

/** Runs in the page: whether a report lies on the device. */
async function isCrashKept() {
  const answer = async <T>(request: IDBRequest<T>) => {
    await new Promise((done) => request.addEventListener('success', done))
    return request.result
  }
  const { name } = (await indexedDB.databases()).find(({ name }) => name!.startsWith('files'))!
  const database = await answer(indexedDB.open(name!))
  const paths = await answer(database.transaction('files').objectStore('files').getAllKeys())
  database.close()
  return paths.some((path) => String(path).includes('/crashes/'))
}
