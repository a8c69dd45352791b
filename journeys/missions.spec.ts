/*
 * Somebody who has not checked in today collects two rewards in the welfare centre, one for
 * checking in and one for the linked number. The balance is read before and after, and both
 * buttons must end up disabled.
 */
import { expect, test } from './journey'
import { front, signIn } from './people'

test('checking in and first steps bring diamonds, once', async ({ page }) => {
  await signIn(page, { hasCheckedIn: false })
  await page.goto('/')
  await page.getByRole('tab', { name: '我的' }).click()
  await page.getByRole('button', { name: '福利中心' }).click()
  const balance = front(page).getByRole('button', { name: /^钻石/ })
  // Waits for a digit, because an empty text would be read as 0.
  await expect(balance).toHaveText(/\d/)
  const before = Number(await balance.textContent())

  await front(page).getByRole('button', { name: '立即签到' }).click()
  await front(page).getByRole('button', { name: '好哒' }).click()
  await expect(front(page).getByRole('button', { name: '已签到' })).toBeDisabled()
  // Whoever signed up with a phone number has linked one.
  const phone = front(page).getByRole('listitem').filter({ hasText: '绑定手机号' })
  await phone.getByRole('button', { name: '领取' }).click()
  await front(page).getByRole('button', { name: '好哒' }).click()
  await expect(phone.getByRole('button', { name: '已完成' })).toBeDisabled()
  // Both rewards together make 25, so 100 would become 125.
  await expect(balance).toHaveText(String(before + 25))
})
