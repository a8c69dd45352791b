/*
 * Edits somebody's own profile in a real browser: first the name and the face, then the album of
 * cover pictures. In both journeys one save is tried while the context is offline, the app has to
 * say so, and the same open page is then saved again without typing or choosing anew. A reload at
 * the end drops what the page held in memory, so what is checked last has come back from the
 * server.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './journey'
import { choosePictures, front, linkTo, signIn, untilSaid } from './people'

const choose = (page: Page, name: string, ...pictures: Buffer[]) =>
  choosePictures(page, front(page).getByRole('button', { name }), ...pictures)

/** Which of the photos are wider than high. */
const areWide = (page: Page) =>
  front(page)
    .getByRole('button', { name: '照片' })
    .locator('img')
    .evaluateAll((photos: HTMLImageElement[]) => photos.map((photo) => photo.naturalWidth > photo.naturalHeight))

test('a new name outlives a cut connection, and with a new face it is still there after a reload', async ({
  page,
  context,
}) => {
  await signIn(page, { nickname: '阿星' })
  await page.goto(linkTo('settingMineInfo'))
  await page.getByRole('button', { name: '昵称' }).click()
  await front(page).getByRole('textbox').fill('星星点灯')
  await context.setOffline(true)
  // Promise.all starts untilSaid before the click, so a message that shows only briefly can't slip
  // by.
  await Promise.all([untilSaid(page, '网络连接失败，请检查网络设置'), front(page).getByText('完成').click()])
  await context.setOffline(false)
  await front(page).getByText('完成').click()
  await expect(page.getByRole('button', { name: '昵称' })).toContainText('星星点灯')

  const face = page.getByRole('button', { name: '头像' }).locator('img').first()
  const before = await face.getAttribute('src')
  await page.getByRole('button', { name: '头像' }).click()
  await choose(page, '从相册选择', await page.screenshot())
  await front(page).getByText('完成').click()
  await expect(face).not.toHaveAttribute('src', before!)
  await page.reload()
  await expect(page.getByRole('button', { name: '昵称' })).toContainText('星星点灯')
  await expect(face).toHaveAttribute('src', /\/image\//)
})

test('an album is filled, put in order by hand and saved, though the connection breaks', async ({ page, context }) => {
  await signIn(page)
  await page.goto('/')
  // The whole screen is higher than wide and the tab bar wider than high, so the shape alone tells
  // which photo stands where.
  const [high, wide] = [await page.screenshot(), await page.getByRole('tablist').screenshot()]
  await page.goto(linkTo('settingMineInfo'))
  await page.getByRole('button', { name: '封面图片' }).click()
  await choose(page, '添加', high, wide)
  const tiles = front(page).getByRole('button', { name: '照片' })
  // Polled, because naturalWidth and naturalHeight are 0 until a photo is loaded, and 0 > 0 would
  // pass for a high one.
  await expect.poll(() => areWide(page)).toEqual([false, true])
  await tiles.last().hover()
  await page.mouse.down()
  await expect(front(page).locator('.is-lifted')).toBeVisible()
  // The move waits for .is-lifted, as an earlier one would not drag the tile. With force,
  // Playwright doesn't insist that the first tile itself receives the pointer, which the lifted
  // one may cover.
  await tiles.first().hover({ force: true })
  await page.mouse.up()
  await expect.poll(() => areWide(page)).toEqual([true, false])

  await context.setOffline(true)
  await Promise.all([untilSaid(page, '上传失败'), page.getByText('保存').click()])
  await context.setOffline(false)
  await page.getByText('保存').click()
  // Two, not four: the failed try has left no pictures behind.
  await expect(page.getByRole('button', { name: '封面图片' })).toContainText('2/9')
  await page.reload()
  await page.getByRole('button', { name: '封面图片' }).click()
  await expect.poll(() => areWide(page)).toEqual([true, false])
})
