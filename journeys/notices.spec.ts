import { expect, test } from '@playwright/test'
import { front, linkTo, openLogin, signUp, typeNumberAndCode } from './people'

test('who has lived here for a while thanks for a like, welcomes a newcomer with one tap, and gets help', async ({
  browser,
}) => {
  const page = await (await browser.newContext()).newPage()
  await openLogin(page)
  await typeNumberAndCode(page, '13800000005')
  await page.getByRole('tab', { name: '首页' }).waitFor()
  const open = (name: string) => page.goto(linkTo(name))

  await open('interactMessage')
  await front(page).getByRole('button', { name: '感谢' }).first().click()
  await front(page).getByRole('button', { name: '消息' }).click()
  await expect(front(page).getByText('谢谢你的赞')).toBeVisible()

  const newcomer = await (await browser.newContext()).newPage()
  const nickname = `新朋友${Date.now() % 10_000}`
  await signUp(newcomer, nickname)
  await open('newcomerList')
  // Others may have come meanwhile, from the journeys beside this one.
  const greet = page.getByRole('button', { name: '打招呼', exact: true })
  await front(page).locator('div', { hasText: nickname, has: greet }).last().locator(greet).click()
  await expect(front(page).getByText('已打招呼')).toBeVisible()
  await newcomer.getByRole('tab', { name: /1.*消息/ }).click()
  await front(newcomer).getByText('阿澈').click()
  await expect(front(newcomer).getByRole('button', { name: /播放语音/ })).toBeVisible()

  await open('customerService')
  await front(page).getByRole('textbox').fill('我的声音名片不见了')
  await front(page).getByRole('button', { name: '发送' }).click()
  await expect(front(page).locator('.peer-bubble')).toHaveCount(1, { timeout: 20_000 })
})
