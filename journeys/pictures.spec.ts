/*
 * Checks what pictures people see when the network is slow, cut or hands out something unfit. Most
 * of the tests break chosen requests with `page.route` and then look at what is drawn. `seeFaces`
 * makes faces appear through a broadcast, and `seeFacesAgain` repeats that with the network
 * refusing them, so they can come only from what the browser kept.
 */
import type { Page } from '@playwright/test'
import sharp from 'sharp'
import { cloud, expect, test } from './journey'
import { front, linkTo, openByLink, signIn } from './people'

const FACES = '**/faces/**'

/** Sends a broadcast with two faces, until this tab hears of it and has drawn both. */
async function seeFaces(page: Page, phone: string) {
  // The default picture is left out, so a placeholder does not count as a face.
  const faces = page.locator('.fly-banner .rounded-full img:not([src*="default_avator"])')
  // A broadcast sent before the tab listens is lost, so each attempt sends another and gives it a
  // second.
  await expect(async () => {
    cloud.tell('banner', '晚安', `to=${phone}`)
    await expect(faces).toHaveCount(2, { timeout: 1000 })
  }).toPass()
  // `naturalWidth` stays 0 while an image is loading or has failed. An empty list would pass,
  // hence the count of two beforehand.
  const areDrawn = () => faces.evaluateAll((all) => all.every((face) => (face as HTMLImageElement).naturalWidth > 0))
  await expect.poll(areDrawn).toBe(true)
}

/** Opens the app while the network refuses all faces, and sees them nevertheless. */
async function seeFacesAgain(page: Page, phone: string) {
  const asked: string[] = []
  await page.route(FACES, (route) => route.abort())
  page.on('request', (request) => request.url().includes('/faces/') && asked.push(request.url()))
  await expect(async () => {
    // The wait is set up before the navigation, so the response cannot slip by.
    await Promise.all([page.waitForResponse(/sqlite3.*\.wasm/), page.goto('/')])
    await page.waitForTimeout(500)
    // Requests made during the start do not count, only those from the broadcast on. If there are
    // any, the whole attempt begins again with a reload.
    asked.length = 0
    await seeFaces(page, phone)
    expect(asked).toEqual([])
  }).toPass()
}

test('faces seen before need no network, after a reload and at the next start', async ({
  playwright,
  baseURL,
}, info) => {
  const { launchOptions, ...look } = info.project.use
  // Both starts share one profile folder, so what the first keeps on disk is there for the second.
  const start = () =>
    playwright.chromium.launchPersistentContext(info.outputPath('profile'), { ...look, ...launchOptions, baseURL })
  const countKept = () =>
    page.evaluate(async () => {
      const kept = await (await caches.open('pictures')).keys()
      return kept.filter(({ url }) => url.includes('/faces/')).length
    })

  let context = await start()
  let page = await context.newPage()
  const { phone } = await signIn(page)
  await page.goto('/')
  await seeFaces(page, phone)
  // Storing may end later than drawing, so the reload waits until both faces are in the cache.
  await expect.poll(countKept).toBe(2)
  await seeFacesAgain(page, phone)

  // One tab at a time has them: a second one asks the network.
  const second = await context.newPage()
  await second.goto('/')
  await Promise.all([second.waitForRequest(FACES), seeFaces(second, phone)])

  // A profile serves one running browser at a time: the first has to close before the next start.
  await context.close()
  context = await start()
  page = await context.newPage()
  await seeFacesAgain(page, phone)
  await context.close()
})

test('somebody’s page shows their face from the list while the larger one does not come', async ({ page }) => {
  const me = await signIn(page)
  cloud.tell('message', 10014, me.id, 'text', '在吗')
  await page.goto('/')
  await openByLink(page, 'main?subPage=message')
  await expect(front(page).locator('img[src*="/faces/"]').first()).toBeVisible()
  await page.route(/280x280/, (route) => route.abort())
  await openByLink(page, 'personal?id=10014')
  const face = front(page).getByRole('button', { name: '糯米团子' }).locator('img:visible')
  await expect(face).toHaveAttribute('src', /\/faces\/|^blob:/)
  // A width of 160 shows that the smaller picture is drawn, as every request for 280x280 is
  // refused.
  await expect.poll(() => face.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(160)
})

test('a face with far more pixels than were asked for is not drawn: a small file can take gigabytes', async ({
  page,
}) => {
  const me = await signIn(page)
  cloud.tell('message', 10014, me.id, 'text', '在吗')
  // One colour compresses to a small file, yet 4000 × 4000 pixels at 3 bytes each unpack to 48
  // million bytes.
  const giant = await sharp({ create: { width: 4000, height: 4000, channels: 3, background: '#f70' } })
    .png()
    .toBuffer()
  await page.route(FACES, (route) => route.fulfill({ contentType: 'image/png', body: giant }))
  await page.goto('/')
  await openByLink(page, 'main?subPage=message')
  const chat = front(page).getByRole('button', { name: '糯米团子' })
  await expect(chat.locator('img[src*="default_avator"]')).toBeVisible()
  await expect(front(page).locator('img[src*="/faces/"]:visible')).toHaveCount(0)
})

test('the cards of rooms take their colours from covers that come after a cut, too', async ({ page, context }) => {
  await signIn(page)
  const covers = '**/pictures/cover/**'
  await page.route(covers, (route) => route.abort())
  const failure = (part: string) => page.waitForEvent('requestfailed', (request) => request.url().includes(part))
  // The first covers must have failed before the route is lifted, or the cards could get their
  // colours right away.
  await Promise.all([failure('/pictures/cover/'), page.goto(linkTo('main?subPage=party'))])
  await expect(front(page).locator('.party-card').first()).toBeVisible()
  await page.unroute(covers)
  await context.setOffline(true)
  // Changing tabs offline makes a request to the API fail, which is how the app meets the cut.
  await Promise.all([failure('/api/'), page.getByRole('tab', { name: '我的' }).click()])
  await context.setOffline(false)
  await page.getByRole('tab', { name: '派对' }).click()
  await expect(front(page).locator('.party-card.has-colors').first()).toBeVisible()
})

test('whoever opens a page as the line is cut sees the arrow that leads back', async ({ page }) => {
  await signIn(page)
  await page.route('**/assets/icons/**', (route) => route.abort())
  await page.goto(linkTo('setting'))
  await front(page).getByText('客服中心').waitFor()
  const arrow = front(page).getByRole('button', { name: '返回' })
  // A picture of one flat colour has an entropy of 0, so anything above it means that something is
  // drawn on the button.
  await expect.poll(async () => (await sharp(await arrow.screenshot()).stats()).entropy).toBeGreaterThan(0)
})
