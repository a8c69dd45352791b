/*
 * Buys a membership by the whole path of taps: the price, the agreement, the payment in its
 * iframe, then the result. The page isn't loaded anew in between, so the remaining time and the
 * ticked box must follow from the purchase itself.
 */
import { expect, test } from './journey'
import { front, signIn } from './people'

test('a membership that renews itself is bought once it is agreed to, and shows on the own page at once', async ({
  page,
}) => {
  await signIn(page)
  await page.goto('/')
  await page.getByRole('tab', { name: '我的' }).click()
  await page.getByRole('button', { name: 'VIP' }).click()
  await expect(front(page).getByText('暂未激活会员身份')).toBeVisible()
  const buy = front(page).getByRole('button', { name: '立即购买' })
  await expect(buy).toContainText('¥25')
  await buy.click()
  await front(page).getByRole('button', { name: '继续开通' }).click()
  await page.frameLocator('iframe[title=微信支付]').getByRole('button', { name: '立即支付' }).click()
  await expect(front(page).getByText(/尊享中，剩余/)).toBeVisible()
  await expect(front(page).getByRole('checkbox')).toBeChecked()
})
