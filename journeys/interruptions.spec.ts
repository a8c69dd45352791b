import { expect, test } from './journey'
import { front, linkTo, newPhone, openByLink, roomCalled, signIn, untilSaid } from './people'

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

  await front(owner).getByRole('button', { name: '在线用户' }).click()
  await front(owner).getByText('阿博').click()
  await front(owner).getByRole('button', { name: '踢出房间' }).waitFor() // the list invites as well
  await front(owner).getByRole('button', { name: '邀请上麦' }).click()
  await expect(front(page).getByText('邀请你上麦聊天')).toBeVisible()
  await openByLink(page, 'vip_buy_sheet')
  await front(page).getByRole('checkbox').click()
  await front(page).getByRole('button', { name: '立即购买' }).click()
  const confirm = front(page).getByRole('button', { name: '继续开通' })
  await confirm.waitFor()

  await front(owner).getByRole('button', { name: '踢出房间' }).click()
  await Promise.all([
    untilSaid(page, '你已被踢出，剩余30分钟解封'),
    front(owner).getByRole('button', { name: '30 分钟' }).click(),
  ])
  await confirm.click()
  await page.frameLocator('iframe[title=微信支付]').getByRole('button', { name: '立即支付' }).click()
  await expect(front(page).getByText(/VIP 剩余/)).toBeVisible()
  await page.goBack()
  await expect(words).toHaveValue('有人一直在骂人') // the invitation has gone with the room

  await openByLink(page, 'main?subPage=message')
  await front(page).getByRole('button', { name: '继续编辑' }).click()
  await expect(words).toHaveValue('有人一直在骂人')
  await openByLink(page, 'main?subPage=message')
  await front(page).getByRole('button', { name: '放弃' }).click()
  await expect(front(page).getByRole('tab', { name: '消息', selected: true })).toBeVisible()
})
