/*
 * Starts the app when something stands in the way: its script is aborted, its connection falls
 * silent, or it is put in a frame. The text 同意并进入 serves as the sign that the app has opened, so
 * the first two tests wait for it and the last one demands its absence.
 */
import type { Route } from '@playwright/test'
import { openProxy } from '../testing/openProxy'
import { expect, test } from './journey'

test('when its code does not arrive, the app says so, and opens once it can be had', async ({ page }) => {
  await page.route('**/code/index-*.js', (route) => route.abort())
  await page.goto('/')
  await page.getByText('Lumiq 没能打开').waitFor()
  await expect(page.getByRole('link', { name: '重试' })).toBeVisible()
  // The test neither reloads nor taps, so the app itself has to notice that its code can be had
  // again.
  await page.unrouteAll()
  await page.getByText('同意并进入').waitFor()
})

test('the first start goes on after a cut that nobody was told of', async ({ page, baseURL }) => {
  const proxy = await openProxy(() => Number(new URL(baseURL!).port))
  const cut = async (route: Route) => {
    // The page must have arrived before the cut; the script's request then goes out into a
    // connection that no longer answers.
    await page.locator('#plain').waitFor({ state: 'attached' })
    proxy.break('silent')
    await route.continue()
  }
  await page.route('**/code/index-*.js', cut, { times: 1 })
  // The load event would not come while the script hangs, so the test waits just for the first
  // bytes.
  await page.goto(proxy.url, { waitUntil: 'commit' })
  // Asks whether the server is there.
  const asksAgain = () => page.waitForRequest((request) => request.method() === 'HEAD')
  // The second wait begins after the first has ended, so two separate requests are needed: the app
  // keeps asking though no answer comes.
  await asksAgain()
  await asksAgain()
  proxy.mend()
  await page.getByText('同意并进入').waitFor()
  proxy.close()
})

test('no other site can show the app in a frame, not even where its server does not forbid it', async ({
  page,
  baseURL,
}) => {
  const showInFrame = () => page.setContent(`<iframe src="${baseURL}/" width="375" height="600"></iframe>`)
  const frame = page.frameLocator('iframe')
  await showInFrame()
  await expect.poll(() => page.frames().at(-1)!.url()).toMatch(/^chrome-error/)

  // Giving the headers anew drops those of the server, among them the one that forbids the frame,
  // so now the page has to refuse by itself.
  await page.route('/', async (route) => {
    const response = await route.fetch()
    await route.fulfill({ response, headers: { 'Content-Type': 'text/html' } })
  })
  await showInFrame()
  await frame.getByText('请在单独的窗口中打开').waitFor()
  // A text that is not there yet counts as hidden, so the app first gets time to show it.
  await page.waitForTimeout(1000)
  await expect(frame.getByText('同意并进入')).toBeHidden()
})
