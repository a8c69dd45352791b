/*
 * Follows the offer for a first top-up from its greeting to its end. It is closed, reopened from
 * the messages tab, cancelled in one payment frame and paid in a page of its own. A second test
 * looks at the variant that one seeded person gets, where the way to pay is chosen behind a
 * button.
 */
import type { Page } from '@playwright/test'
import { numbersToTry } from '../cloud/people/seededPeople'
import { expect, test } from './journey'
import { front, signIn, untilSaid } from './people'

/**
 * A layer that is inert is still in the document but cannot be used, so it does not count as the
 * open offer.
 */
const offerOn = (page: Page) => page.locator('.layer[data-name="first_charge_dialog"]:not([inert])')

test('the offer for a first top-up greets, waits on its tab, and goes with the first payment, wherever that is made', async ({
  page,
  context,
}) => {
  const offer = offerOn(page)
  await signIn(page, { hasPaid: false })
  await page.goto('/')
  await offer.getByRole('button', { name: '关闭' }).click()
  await page.getByRole('tab', { name: '消息' }).click()
  const entrance = page.getByRole('button', { name: '首充' })
  await entrance.click()
  await offer.getByRole('tab', { name: '6元' }).click()
  await offer.getByRole('button', { name: '¥6' }).click()
  const payment = page.frameLocator('iframe[title=微信支付]')
  await Promise.all([untilSaid(page, '购买已取消'), payment.getByRole('button', { name: '取消支付' }).click()])

  const openAlipay = async () => {
    await offer.getByRole('tab', { name: '1元' }).click()
    await offer.getByRole('radio', { name: '支付宝支付' }).click()
    // Listening starts before the click, or the new page could open unnoticed.
    const opening = context.waitForEvent('page')
    await offer.getByRole('button', { name: '¥1' }).click()
    const alipay = await opening
    await alipay.getByText('¥1.00').waitFor()
    await expect(offer).toBeHidden()
    await expect(entrance).toBeVisible()
    return alipay
  }
  // Both payments are opened before either is paid. Paying the second uses up the offer, so the
  // first, though begun earlier, has to be refused.
  const tooLate = await openAlipay()
  await entrance.click()
  const alipay = await openAlipay()
  await alipay.getByRole('button', { name: '立即支付' }).click()
  await expect(entrance).toBeHidden()
  await tooLate.getByRole('button', { name: '立即支付' }).click()
  await expect(tooLate.getByText('这个优惠已经用过了')).toBeVisible()
  await expect(tooLate.getByRole('button')).toHaveText(['返回 Lumiq'])
})

test('some see both prices side by side', async ({ page }) => {
  const offer = offerOn(page)
  await signIn(page, { phone: numbersToTry.partner, hasPaid: false })
  await page.goto('/')
  await offer.getByRole('button', { name: '支付方式' }).click()
  await offer.getByRole('radio', { name: '支付宝支付' }).click()
  await expect(offer.getByRole('button', { name: '支付方式' })).toContainText('支付宝支付')
  await offer.getByRole('button', { name: '关闭' }).click()
  await expect(front(page)).toHaveAttribute('data-name', /main/)
})
