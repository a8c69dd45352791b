/*
 * These journeys start from the tab of one's own page. The first follows the buttons and menu
 * entries in the two tables and comes back after each. The others fold the header by scrolling,
 * look for the mark of a new dress on the bag, and sort the photos of the album with a finger.
 */
import { cloud, expect, test } from './journey'
import { fingerOn, front, linkTo, placeOf, signIn } from './people'

/**
 * Each pair holds the words on a button and the path of the page that it opens. Two buttons may
 * share a path, as both the dresses and the bag lead to the shop.
 */
const PLACES = [
  ['编辑资料', '/settingMineInfo'],
  ['新朋友', '/personal'],
  ['0 关注', '/followFansList'],
  ['福利中心', '/missionCenter'],
  ['功能许愿', '/feedback'],
  ['装扮中心', '/shop'],
  ['我的背包', '/shop'],
  ['钻石', '/topup'],
  ['折扣', '/vipBuy'],
]
const MENU = [
  ['安全设置', '/safeSetting'],
  ['青少年模式', '/teenagerModeCreate'],
  ['黑名单', '/blacklist'],
  ['关于', '/about'],
  ['其他设置', '/setting'],
]

test('from the own page every way leads somewhere, and back', async ({ page }) => {
  await signIn(page)
  await page.goto('/')
  await page.getByRole('tab', { name: '我的' }).click()
  const main = page.locator('.layer[data-name^="/main"]')
  const seen = async (path: string) => {
    // After the path only a query or the end may follow: `/shop?tab=1` passes for `/shop`, but
    // `/settingMineInfo` does not pass for `/setting`.
    await expect(front(page)).toHaveAttribute('data-name', new RegExp(`^${path}(\\?|$)`))
    await page.goBack()
    // While another page lies on top, the main one is inert. The next tap has to wait until it is
    // not.
    await expect(main).not.toHaveAttribute('inert')
  }
  for (const [name, path] of PLACES) {
    // A name given as a string also matches longer ones that contain it, hence the first.
    await main.getByRole('button', { name }).first().click()
    await seen(path!)
  }
  await main.getByRole('button', { name: '更换头像' }).click()
  await front(page).getByText('从相册选择').waitFor()
  await page.goBack()
  for (const [name, path] of MENU) {
    // Choosing an entry closes the menu, so it is opened anew for each.
    await main.getByRole('button', { name: '更多' }).click()
    await front(page).getByRole('button', { name }).click()
    await seen(path!)
  }
})

test('the header folds under the tabs, and a new dress shows until the bag is opened', async ({ page }) => {
  const { phone } = await signIn(page)
  await page.goto('/')
  await page.getByRole('tab', { name: '我的' }).click()
  const tabs = page.getByRole('tablist').filter({ hasText: '守护' })
  const bag = page.getByRole('button', { name: '我的背包' })
  await expect(bag).toBeInViewport()
  const { y: before } = await placeOf(tabs)
  // The wheel scrolls what lies under the mouse, so the mouse is brought over the page first.
  await bag.hover()
  await page.mouse.wheel(0, 2000)
  await expect(bag).not.toBeInViewport()
  // The tabs have to move up by more than 250 pixels: from 600, say, to below 350.
  await expect.poll(async () => (await tabs.boundingBox())!.y).toBeLessThan(before - 250)
  await page.getByRole('tab', { name: '关系' }).click()
  await expect(page.getByRole('tab', { name: '关系' })).toHaveAttribute('aria-selected', 'true')

  // Back to the top, where the bag can be seen and tapped again.
  await page.mouse.wheel(0, -2000)
  cloud.tell('new-dress', phone)
  await expect(bag.getByRole('status')).toBeVisible()
  await bag.click()
  await page.goBack()
  await expect(bag.getByRole('status')).toBeHidden()
})

test('a photo of the album that is held can be moved, and opens only when it is tapped', async ({ page }) => {
  await signIn(page, { phone: '13800000001' })
  await page.goto(linkTo('settingMinePhotos'))
  const album = front(page)
  const photos = album.getByRole('button', { name: '照片' })
  const first = photos.first().locator('img')
  await expect(first).toBeVisible()
  // The address of the picture tells which photo is first, as all the buttons have the same name.
  const before = (await first.getAttribute('src'))!
  const { x, y } = await placeOf(photos.first())
  const finger = await fingerOn(page)
  const hold = async () => {
    await finger.down(x + 30, y + 30)
    await expect(album.locator('.is-lifted')).toBeVisible()
  }
  // Held and let go without a move, the photo must neither open nor stay lifted, or the second
  // hold would prove nothing.
  await hold()
  await finger.lift()
  await hold()
  // The finger goes 120 pixels to the right, far enough to change places with a neighbour.
  await finger.move(x + 150, y + 30)
  await finger.lift()
  await expect(first).not.toHaveAttribute('src', before)
  await expect(page.locator('.layer[data-name="/imagesPreview"]')).toHaveCount(0)
  // The same place as before, but without holding: now the preview has to open.
  await page.touchscreen.tap(x + 30, y + 30)
  await expect(front(page)).toHaveAttribute('data-name', '/imagesPreview')
})
