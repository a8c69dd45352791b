/*
 * Walks the giving of gifts in a browser: on a guard wall, in a chat and in a room, from the tap
 * on the gift to the balance, the card or banner, and the effect that plays. The effect vanishes
 * by itself, so a watch for it is started before the deed that sets it off and awaited afterwards.
 * Balances serve as the proof that a double tap neither pays twice nor gives something by mistake.
 */
import type { Page } from '@playwright/test'
import { cloud, expect, test } from './journey'
import { front, linkTo, newPhone, placeOf, roomCalled, signIn, slowAnimations, tapTwice, untilSeen } from './people'

const EFFECT = '[data-name="gift_effect"]'

test('a rose lights an empty wall, is paid once, and stands there after a reload', async ({ page }) => {
  await signIn(page)
  await page.goto(linkTo('personal?id=10007&subpage=guard'))
  await front(page).getByRole('button', { name: '帮他点亮' }).click()
  const panel = page.locator('[data-name="gift_panel"]')
  await expect(panel.locator('[data-name="balance"]')).toHaveText('100')
  await panel.getByRole('button', { name: '玫瑰' }).click()
  // Not awaited yet: the watch has to run before the taps, or a short effect could be over before
  // anybody looks.
  const effect = untilSeen(page, EFFECT)
  // The second tap of a quick finger comes after the first was answered.
  await tapTwice(page, panel.getByRole('button', { name: '赠送' }))
  await effect
  // One rose costs 5, so 100 becomes 95. Had both taps paid, 90 would stand here.
  await expect(panel.locator('[data-name="balance"]')).toHaveText('95')
  await expect(front(page).getByText('×1')).toBeVisible()
  // What plays ends by itself.
  await expect(page.locator(EFFECT)).toBeHidden()
  await page.goBack()
  await expect(panel).toBeHidden()

  await page.reload()
  await expect(front(page).getByText('×1')).toBeVisible()
})

test('a quick finger that opens the gifts of a room gives none', async ({ page }) => {
  await signIn(page, { diamonds: 100 })
  await page.goto(linkTo(`room?id=${roomCalled('深夜电台')}`))
  const panel = page.locator('[data-name="gift_panel"]')
  const send = panel.getByRole('button', { name: '赠送' })
  const open = front(page).getByRole('button', { name: '礼物' })
  const { y, height } = await placeOf(open)
  // True once the top of the send button is above the middle of the button that was tapped. With y
  // 600 and height 40, that is any top below 620.
  const liesUnderFinger = async () => (await send.boundingBox())!.y < y + height / 2
  await slowAnimations(page)
  await tapTwice(page, open, () => expect.poll(liesUnderFinger, { intervals: [10] }).toBe(true))
  await panel.getByRole('button', { name: '热咖啡' }).click()
  await send.click()
  // One coffee for 10 leaves 90 of the 100. A gift sent by the second tap would have cost more.
  await expect(panel.locator('[data-name="balance"]')).toHaveText('90')
})

test('in a chat both find the gift, and who gets it sees its effect', async ({ page }) => {
  const { phone } = await signIn(page)
  const effect = page.locator(EFFECT)
  // 阿澈, who can pay for it.
  await page.goto(linkTo('chatDetails?id=10002&operation=2'))
  await page.getByRole('button', { name: '热咖啡' }).click()
  await page.getByRole('button', { name: '赠送' }).click()
  await page.goBack()
  const card = front(page).getByRole('button', { name: '送给' })
  await expect(card).toHaveText(/阿澈.*热咖啡.*×1/)
  await expect(effect).toBeHidden()

  const received = untilSeen(page, EFFECT)
  cloud.tell('gift', '13800000005', phone, '棒棒糖', '3')
  await expect(card.nth(1)).toHaveText(/新朋友.*棒棒糖.*×3/)
  await received
  await expect(effect).toBeHidden()
  // The card plays the effect again. The watch comes first in the array, so it is running when the
  // click is made.
  await Promise.all([untilSeen(page, EFFECT), card.first().click()])
})

test('in a room everybody sees who gave what to whom, and a wish comes nearer', async ({ page, browser }) => {
  const room = roomCalled('深夜电台')
  await signIn(page)
  await page.goto('/')
  const { page: other } = await newPhone(browser, { nickname: '来听的人' })
  await other.goto('/')
  for (const one of [page, other]) await one.goto(linkTo(`room?id=${room}`))
  // 林深见鹿 wishes for roses, among other things.
  await front(page).getByRole('button', { name: '心愿任务' }).click()
  await front(page).getByText('林深见鹿').click()
  await front(page).getByRole('button', { name: '帮Ta完成' }).first().click()
  const seesGift = async (one: Page) => {
    const effect = untilSeen(one, EFFECT)
    await expect(one.locator('[data-name="room_gift_banner"]')).toHaveText(/新朋友.*林深见鹿.*×1/)
    await effect
  }
  // Both phones are watched before the gift is sent, as the banner and effect may reach either of
  // them first.
  const all = Promise.all([page, other].map(seesGift))
  await front(page).getByRole('button', { name: '赠送' }).click()
  await all
  await expect(front(other).getByRole('button', { name: '心愿任务' })).toContainText('1/99')
})
