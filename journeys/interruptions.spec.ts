/*
 * Takes one person through a half-written report, an invitation to a seat and a purchase, while
 * the owner of the room puts them out. The order matters: the words are written first, then
 * everything else is laid over them, and after each interruption the same words must still be
 * there. Links that lead away first ask whether to go on editing.
 */
import { expect, test } from './journey'
import { front, inviteToSeat, linkTo, newPhone, openByLink, putOut, roomCalled, signIn } from './people'

test('what somebody writes and buys outlasts the room, an invitation there, and a banner that leads away', async ({
  page,
  browser,
}) => {
  const room = linkTo(`room?id=${roomCalled('小满的交友房')}`)
  const { page: owner } = await newPhone(browser, { phone: '13800000001' })
  await signIn(page, { nickname: '阿博' })
  await Promise.all([page.goto(room), owner.goto(room)])
  await front(page).getByRole('button', { name: '房间设置' }).click()
  await front(page).getByRole('button', { name: '举报' }).click()
  const words = front(page).getByRole('textbox')
  await words.fill('有人一直在骂人')

  await inviteToSeat(owner, page, '阿博')
  await openByLink(page, 'vip_buy_sheet')
  await front(page).getByRole('checkbox').click()
  await front(page).getByRole('button', { name: '立即购买' }).click()
  const confirm = front(page).getByRole('button', { name: '继续开通' })
  // The purchase has to be waiting for its confirmation before the owner acts, so that losing the
  // room falls into the middle of it.
  await confirm.waitFor()

  await putOut(owner, page)
  await confirm.click()
  await page.frameLocator('iframe[title=微信支付]').getByRole('button', { name: '立即支付' }).click()
  await expect(front(page).getByText(/VIP 剩余/)).toBeVisible()
  await page.goBack()
  await expect(words).toHaveValue('有人一直在骂人') // the invitation has gone with the room

  await openByLink(page, 'main?subPage=message')
  await front(page).getByRole('button', { name: '继续编辑' }).click()
  await expect(words).toHaveValue('有人一直在骂人')
  // The same link a second time, now answered by giving up the words: only then does it arrive at
  // the messages.
  await openByLink(page, 'main?subPage=message')
  await front(page).getByRole('button', { name: '放弃' }).click()
  await expect(front(page).getByRole('tab', { name: '消息', selected: true })).toBeVisible()
})
