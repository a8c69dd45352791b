/*
 * Checks the tab bar with a finger as well as with clicks. The finger goes down on the middle of a
 * tab, moves or lifts, and the tests compare the tab marked as selected with the page that can be
 * seen, since the two may differ while the finger rests. One test also counts requests, to see
 * that what the touch has loaded isn't loaded again by the lift.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './journey'
import { fingerOn, front, placeOf, signIn } from './people'

/** Behind the logo, the tabs are there already: a finger would touch the logo. */
const tab = (page: Page, name: string) => front(page).getByRole('tab', { name })
const shining = (page: Page) => page.getByRole('tablist').last().getByRole('tab', { selected: true })

/**
 * The finger takes points, not elements: a tab at x 100 that is 60 wide gives 130.
 */
async function middleOf(page: Page, name: string) {
  const { x, y, width, height } = await placeOf(tab(page, name))
  return [x + width / 2, y + height / 2] as const
}

test('a tab shines under a finger, which opens it only by lifting there; another mouse button does neither', async ({
  page,
}) => {
  await signIn(page)
  await page.goto('/')
  await expect(shining(page)).toHaveText('首页')
  const finger = await fingerOn(page)
  await finger.down(...(await middleOf(page, '广场')))
  await expect(shining(page)).toHaveText('广场')
  // Away from the tab, so that the lift opens nothing.
  await finger.move(180, 400)
  await finger.lift()
  await expect(shining(page)).toHaveText('首页')
  await expect(page.getByRole('heading', { name: '首页' })).toBeVisible()

  await tab(page, '广场').click({ button: 'right' })
  await expect(shining(page)).toHaveText('首页')
  await finger.down(...(await middleOf(page, '广场')))
  await finger.lift()
  await expect(page.getByRole('heading', { name: '广场' })).toBeVisible()
})

test('what a page has loaded while a finger was on its tab is not asked for again when it lifts', async ({ page }) => {
  await signIn(page)
  await page.goto('/')
  await expect(shining(page)).toHaveText('首页')
  const asked: string[] = []
  page.on('request', (request) => asked.push(new URL(request.url()).pathname))
  const finger = await fingerOn(page)
  for (const [name, path] of [
    ['我的', '/api/v1/wallet/balance'],
    ['派对', '/api/v1/room/list'],
  ] as const) {
    // Waiting begins before the touch, or a quick answer could be missed.
    const answered = page.waitForResponse((answer) => answer.url().includes(path))
    await finger.down(...(await middleOf(page, name)))
    await (await answered).finished()
    await page.waitForTimeout(100) // the app reads it
    await finger.lift()
    await page.waitForTimeout(2500) // what is older than two seconds would be asked for by then
    // The list holds the requests of touch and lift alike: a single entry means that the lift
    // added none.
    expect(asked.filter((one) => one === path)).toEqual([path])
  }
})

test('a page whose tab was tapped opens, also if the browser gives up the slide there', async ({ page }) => {
  await signIn(page)
  await page.goto('/')
  await tab(page, '派对').click()
  const more = front(page).getByRole('button', { name: '更多' }).first()
  await more.evaluate((button) => {
    const pages = button.closest('.tab-pages')!
    // Jumps to an offset of one container width, 390 if the container is 390 wide, which ends the
    // slide under way. It runs once, as the jump itself causes a scroll event too.
    const giveUp = () => pages.scrollTo({ left: pages.clientWidth, behavior: 'instant' })
    pages.addEventListener('scroll', giveUp, { once: true })
  })
  await more.click()
  await expect(front(page).getByRole('button', { name: '桌球' })).toBeInViewport()
})
