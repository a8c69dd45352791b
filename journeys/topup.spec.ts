/*
 * Buys diamonds through the payment pages and reads the result off the balance. Each purchase adds
 * 60, so the balance tells how many have counted: 40, 100, 160. The payments stand in an iframe or
 * in a page of their own, and in each test the second one is paid without the app seeing the
 * answer.
 */
import { expect, test } from './journey'
import { front, signIn } from './people'

test('diamonds are bought by WeChat, and by Alipay also when the app has gone meanwhile', async ({ page, context }) => {
  await signIn(page, { diamonds: 40 })
  await page.goto('/')
  await page.getByRole('tab', { name: '我的' }).click()
  await page.getByRole('button', { name: '钻石' }).click()
  const balance = front(page).locator('[data-name=balance]')
  await expect(balance).toHaveText('40')

  await front(page).getByRole('radio', { name: '60 ¥ 6.0' }).click()
  const buy = front(page).getByRole('button', { name: '立即充值' })
  await buy.click()
  await page.frameLocator('iframe[title=微信支付]').getByRole('button', { name: '立即支付' }).click()
  await expect(balance).toHaveText('100')

  await front(page).getByRole('radio', { name: '支付宝支付' }).click()
  // Listening starts before the tap, which opens the payment as a page of its own.
  const opening = context.waitForEvent('page')
  await buy.click()
  const payment = await opening
  await payment.getByRole('button', { name: '立即支付' }).waitFor()
  // The app is closed before the payment is confirmed, so nothing in it can report the purchase.
  await page.close()
  await payment.getByRole('button', { name: '立即支付' }).click()
  await payment.getByText('支付成功').waitFor()

  const again = await context.newPage()
  await again.goto('/')
  await again.getByRole('tab', { name: '我的' }).click()
  // The name of the button carries the balance: 100 and 60 more.
  await again.getByRole('button', { name: '钻石 160' }).click()
  await front(again).getByRole('button', { name: '明细记录' }).click()
  await expect(front(again).getByText('+60')).toHaveCount(2)
})

test('a copy from a store pays there, and nowhere else', async ({ page }) => {
  await signIn(page, { diamonds: 40 })
  await page.goto('/?channel=apple')
  await page.getByRole('tab', { name: '我的' }).click()
  await page.getByRole('button', { name: '钻石' }).click()
  await expect(front(page).getByRole('radio', { name: '苹果支付' })).toBeVisible()
  await expect(front(page).getByRole('radio', { name: '微信支付' })).toBeHidden()
  const balance = front(page).locator('[data-name=balance]')
  await expect(balance).toHaveText('40')
  const pay = async () => {
    await front(page).getByRole('button', { name: '立即充值' }).click()
    await page.frameLocator('iframe[title=应用商店]').getByRole('button', { name: '立即支付' }).click()
  }
  await pay()
  await expect(balance).toHaveText('100')

  // It was paid, but the answer is lost, and the person leaves the store.
  const paid = page.waitForEvent('requestfailed', (request) => request.url().endsWith('/now'))
  // The fetch lets the request reach the server, and the abort then keeps the answer from the
  // page. It is set up after the first payment, which needs its answer.
  await page.route('**/outside/payer/*/now', async (route) => {
    await route.fetch()
    await route.abort()
  })
  await pay()
  // The payment must have reached the server before the person leaves.
  await paid
  await page.goBack()
  await expect(balance).toHaveText('160')
})
