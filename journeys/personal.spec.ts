/*
 * Drives the pages of other people as a signed-in user: the first test moves between two of them
 * through banners, the second blocks somebody and reports a photo. `visit` ends only when the
 * nickname is visible in front, so the steps after it act on the page just reached.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './journey'
import { front, linkTo, signIn, tapBanner, untilSaid } from './people'

const name = (page: Page, nickname: string) => front(page).getByText(nickname, { exact: true })

/** A banner leads to somebody's page, over whatever is open. */
async function visit(page: Page, phone: string, id: number, nickname: string) {
  await tapBanner(page, phone, `去看${nickname}`, `personal?id=${id}`)
  await expect(name(page, nickname)).toBeVisible()
}

test('the page of somebody that is open already comes forward as it was, and no other goes', async ({ page }) => {
  const { phone } = await signIn(page)
  await page.goto(linkTo('personal?id=10006'))
  await expect(name(page, '一颗柠檬')).toBeVisible()
  await front(page).getByRole('tab', { name: '守护' }).click()
  await visit(page, phone, 10012, '桃子汽水')
  // 10006 is still open beneath 10012 here. The tab chosen earlier tells the old page, brought
  // forward, from a newly built one.
  await visit(page, phone, 10006, '一颗柠檬')
  await expect(front(page).getByRole('tab', { name: '守护' })).toHaveAttribute('aria-selected', 'true')
  await front(page).getByRole('button', { name: '关注' }).click()
  await expect(front(page).getByRole('button', { name: '已关注' })).toBeVisible()

  // Two steps back lead to 10012 and then to the main tabs: 10006 was moved, not opened a second
  // time.
  await front(page).getByRole('button', { name: '返回' }).click()
  await expect(name(page, '桃子汽水')).toBeVisible()
  // Without `exact`, a name matches by part, and '已关注' would pass as well.
  await expect(front(page).getByRole('button', { name: '关注', exact: true })).toBeVisible()
  await front(page).getByRole('button', { name: '返回' }).click()
  await expect(front(page).getByRole('tab', { name: '首页' })).toBeVisible()
})

test('somebody is blocked and let out again, and a photo of theirs reported', async ({ page }) => {
  await signIn(page)
  await page.goto(linkTo('personal?id=10006'))
  const choose = async (...rows: string[]) => {
    await front(page).locator('header').getByRole('button', { name: '更多' }).click()
    for (const row of rows) await front(page).getByRole('button', { name: row }).click()
  }
  // The wait starts before the taps, so a message that shows only briefly is not missed.
  await Promise.all([untilSaid(page, '拉黑成功'), choose('拉入黑名单', '确认拉黑')])
  await choose('移出黑名单')
  await choose('拉入黑名单', '取消')

  await front(page).getByRole('button', { name: '查看照片' }).click()
  // The photos turn by themselves: whichever is in view.
  await page.locator('[data-name="/imagesPreview"]:not(.is-entering)').hover()
  await page.mouse.down()
  await expect(front(page).getByRole('button', { name: '举报' })).toBeVisible()
  await page.mouse.up()
  await front(page).getByRole('button', { name: '举报' }).click()
  await expect(front(page).getByText('举报理由')).toBeVisible()
})
