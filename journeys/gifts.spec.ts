import { expect, test } from '@playwright/test'
import { front, linkTo, signUp } from './people'

test('a rose lights an empty wall, is paid once, and stands there after a reload', async ({ page }) => {
  await signUp(page)
  await page.goto(linkTo('personal?id=10007&subpage=guard'))
  await front(page).getByRole('button', { name: '帮他点亮' }).click()
  const panel = page.locator('[data-name="gift_panel"]')
  await expect(panel.locator('[data-name="balance"]')).toHaveText('100')
  await panel.getByRole('button', { name: '玫瑰' }).click()
  await panel.getByRole('button', { name: '赠送' }).dblclick()
  await expect(page.locator('[data-name="gift_effect"]')).toBeVisible()
  await expect(panel.locator('[data-name="balance"]')).toHaveText('95')
  await expect(front(page).getByText('×1')).toBeVisible()
  // What plays ends by itself.
  await expect(page.locator('[data-name="gift_effect"]')).toBeHidden()
  await page.goBack()
  await expect(panel).toBeHidden()

  await page.reload()
  await expect(front(page).getByText('×1')).toBeVisible()
})
