import { serve } from '@hono/node-server'
import type { Page } from '@playwright/test'
import { Hono } from 'hono'
import { proxy } from 'hono/proxy'
import { expect, test } from './journey'
import { front, openByLink, signIn, untilKept } from './people'

test.use({ serviceWorkers: 'allow' })

const areDrawn = (pictures: Element[]) => pictures.every((picture) => (picture as HTMLImageElement).naturalWidth > 0)

test('without a network the app opens, with its pages and pictures; a silent server does not hold it up', async ({
  page,
  context,
}) => {
  await signIn(page)
  await page.goto('/')
  await untilKept(page)
  await context.setOffline(true)
  await page.reload()
  // The server names this one by its web address.
  const kitchen = page.getByRole('button', { name: '表情厨房' })
  await kitchen.locator('img').waitFor()
  await expect.poll(() => kitchen.locator('img').evaluateAll(areDrawn)).toBe(true)
  await page.getByRole('tab', { name: '我的' }).click()
  await expect.poll(() => front(page).locator('img').evaluateAll(areDrawn)).toBe(true)
  await openByLink(page, 'about')
  await front(page).getByText('隐私政策').click()
  await front(page).getByText('点击重试').waitFor()
  // The worker takes over when the next page opens.
  await expect.poll(() => page.evaluate(() => [...document.fonts].map(({ family }) => family))).toContain('Figtree')

  await context.setOffline(false)
  await context.route('**/*', () => {})
  await page.reload({ waitUntil: 'commit' }) // a picture that never comes would hold up the rest
  await page.getByRole('tab', { name: '首页' }).waitFor()
  // As after a tap on "try again", when the worker asks the server first.
  await page.evaluate(() => navigator.serviceWorker.controller!.postMessage('doubt'))
  await openByLink(page, 'setting')
  await front(page).getByText('客服中心').waitFor()
})

/**
 * A server for the app. After `publish` it has a newer version: another title, and no code of the settings page. While
 * `files.areHidden`, a public network gives its login page in place of all files.
 */
function openServer(origin: string) {
  let title = 'Lumiq'
  const files = { areHidden: false }
  const site = new Hono().all('*', async (c) => {
    if (files.areHidden && /^.(code|assets)/.test(c.req.path)) return c.html('<title>Hotel</title>')
    const answer = await proxy(origin + c.req.path, c.req)
    if (title === 'Lumiq') return answer
    if (c.req.path.includes('SettingsPage')) return c.notFound()
    if (c.req.path !== '/' && c.req.path !== '/worker.js') return answer
    const text = await answer.text()
    return c.body(text.replace('<title>Lumiq', `<title>${title}`).replace(/\{[^{]*SettingsPage[^}]*\},/, ''), answer)
  })
  site.onError(() => new Response(null, { status: 502 }))
  const server = serve({ fetch: site.fetch, port: 0 })
  const { port } = server.address() as { port: number }
  const publish = (name: string) => (title = name)
  return { address: `http://localhost:${port}`, files, publish, close: () => server.close() }
}

/** Settles once a worker has been installed, or given up. */
const untilWorkerIsDone = (page: Page) =>
  page.evaluate(async () => {
    const findNew = async () => (await navigator.serviceWorker.getRegistration())?.installing
    while (!(await findNew())) await new Promise((look) => setTimeout(look, 50))
    const worker = (await findNew())!
    await new Promise((end) => worker.addEventListener('statechange', end, { once: true }))
  })

test('the login page of a public network is kept in place of no file', async ({ page, baseURL, context }) => {
  const { address, files, close } = openServer(baseURL!)
  await signIn(page)
  await page.goto(address)
  await page.getByRole('tab', { name: '我的' }).waitFor()
  files.areHidden = true
  await untilWorkerIsDone(page)
  files.areHidden = false
  await page.reload()
  await untilKept(page)
  await context.setOffline(true)
  await openByLink(page, 'setting')
  await front(page).getByText('客服中心').waitFor()
  close()
})

test('a new version comes with the next start, and leaves open tabs the code that they began with', async ({
  page,
  context,
  baseURL,
}) => {
  const server = openServer(baseURL!)
  await signIn(page)
  await page.goto(server.address)
  await untilKept(page)
  server.publish('Lumiq 2')
  const other = await context.newPage()
  await other.goto(server.address)
  await expect(other).toHaveTitle('Lumiq 2')
  await untilKept(other, 'Lumiq 2')
  await context.setOffline(true)
  await other.reload()
  await expect(other).toHaveTitle('Lumiq 2')
  await openByLink(page, 'setting')
  await front(page).getByText('客服中心').waitFor()
  server.close()
})
