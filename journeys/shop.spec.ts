/*
 * Buys a frame, wears it and takes it off, and runs out of diamonds on the way.
 */
import { cloud, expect, test } from './journey'
import { front, signIn } from './people'

test('a frame is bought, worn and taken off; who has too few diamonds can buy some there', async ({ page }) => {
  const { phone } = await signIn(page)
  await page.goto('/')
  cloud.tell('set', phone, 'diamonds', '100')
  await page.getByRole('tab', { name: '我的' }).click()
  await page.getByRole('button', { name: '装扮中心' }).click()
  const balance = front(page).locator('[data-name=balance]')
  const buy = async (name: string) => {
    await front(page).getByRole('button', { name }).click()
    await front(page).getByRole('button', { name: '购买' }).click()
  }
  await buy('星河')
  // 100 diamonds less 60 for 星河. The next frame costs more than the 40 that are left, so buying it
  // brings up the sheet to top up.
  await expect(balance).toHaveText('40')
  await buy('橘子汽水')
  await expect(front(page)).toHaveAttribute('data-name', 'topup_sheet')
  // Once for the sheet to top up, once more for the frame below it.
  await page.goBack()
  await page.goBack()

  await front(page).getByRole('tab', { name: '我的背包' }).click()
  const frame = front(page).getByRole('button', { name: /星河.*过期/ })
  for (const [button, isWorn] of [
    ['佩戴', true],
    ['卸下', false],
  ] as const) {
    await frame.click()
    await front(page).getByRole('button', { name: button, exact: true }).click()
    // With visible: false the same check waits until the mark is gone.
    await expect(frame.getByText('佩戴中')).toBeVisible({ visible: isWorn })
  }
})
