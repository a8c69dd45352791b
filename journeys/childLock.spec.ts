/*
 * Takes the child lock through three journeys: a guardian sets it and a child looks for ways round
 * it, it is set in one of two open tabs, and its code is typed while a room goes on in a small
 * window. The steps of a test build on one another: the lock set early in the first holds until
 * the right code is typed near its end. The steps of the code are told apart by the names of their
 * text fields.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './journey'
import { front, linkTo, openByLink, roomCalled, seat, signIn, untilSaid } from './people'

const field = (page: Page, name: string) => front(page).getByRole('textbox', { name })

/**
 * Keys go to whatever has the focus, so waiting for it ties the digits to the step called `name`;
 * typed too early, they would land in the step before.
 */
async function type(page: Page, name: string, code: string) {
  await expect(field(page, name)).toBeFocused()
  await page.keyboard.type(code)
}

const expectLock = (page: Page) =>
  expect(front(page).getByRole('button', { name: '关闭青少年模式', exact: true })).toBeVisible()

test('a guardian locks the app, and a child finds no way around the lock', async ({ page, context }) => {
  await signIn(page)
  await page.goto(linkTo('teenagerModeCreate'))
  await front(page).getByRole('button', { name: '开启青少年模式' }).click()
  await type(page, '设置密码', '1234')
  await Promise.all([untilSaid(page, '两次输入的密码不一致'), type(page, '确认密码', '1243')])
  await type(page, '确认密码', '1234')
  await expectLock(page)

  await page.goBack()
  await expectLock(page)
  await openByLink(page, 'main?subPage=mine')
  await expectLock(page)
  await page.goto(linkTo('setting'))
  await expectLock(page)

  // With the API cut off, the lock has to show on a fresh start without any answer from the
  // server, and further down even the right code must not open it.
  await page.route('**/api/**', (request) => request.abort())
  await page.routeWebSocket('**/messages/**', (connection) => connection.close())
  await page.goto('/')
  await expectLock(page)
  await front(page).getByRole('button', { name: '关闭青少年模式', exact: true }).click()
  await field(page, '青少年模式已开启').waitFor()
  await context.setOffline(true) // or the app would go on asking, and open the lock later
  await Promise.all([untilSaid(page, '网络连接失败，请检查网络设置'), type(page, '青少年模式已开启', '1234')])
  await page.goBack()
  await expectLock(page)

  await context.setOffline(false)
  await page.unroute('**/api/**')
  await front(page).getByRole('button', { name: '关闭青少年模式', exact: true }).click()
  await Promise.all([untilSaid(page, '密码错误，请重新输入'), type(page, '青少年模式已开启', '4321')])
  await type(page, '青少年模式已开启', '1234')
  await expect(page.getByRole('tab', { name: '首页' })).toBeVisible()
  await page.reload()
  await page.getByRole('tab', { name: '我的' }).click()
})

test('who locks the app types the digits twice without waiting, and finds the main page as it was, in each tab', async ({
  page,
  context,
}) => {
  await signIn(page)
  await page.goto('/')
  const other = await context.newPage()
  await other.goto('/')
  await other.getByRole('tab', { name: '首页' }).waitFor()
  await page.bringToFront()
  await page.getByRole('tab', { name: '我的' }).click()
  await openByLink(page, 'teenagerModeSetPwd')
  // Eight digits in one go: the first four set the code, and the other four have to land in the
  // next step without anybody waiting for it.
  await type(page, '设置密码', '12341234')
  await expectLock(other)
  await front(page).getByRole('button', { name: '关闭青少年模式', exact: true }).click()
  await type(page, '青少年模式已开启', '1234')
  await expect(page.getByRole('tab', { name: '我的' })).toHaveAttribute('aria-selected', 'true')
  await expect(other.getByRole('tab', { name: '首页' })).toBeVisible()
})

test('on a small phone the room that goes on covers no box of the code', async ({ page }) => {
  await page.setViewportSize({ width: 320, height: 568 })
  await signIn(page)
  await page.goto(linkTo(`room?id=${roomCalled('深夜电台')}`))
  await seat(page, 1).waitFor()
  await front(page).getByRole('button', { name: '返回' }).click()
  const small = page.locator('.float-window')
  await expect(small).toBeVisible()
  await openByLink(page, 'teenagerModeSetPwd')
  await expect(field(page, '设置密码')).toBeFocused()
  const code = (await field(page, '设置密码').boundingBox())!
  // `y` grows downwards, so the small window has to lie wholly below the field; it is polled
  // because it may still be moving.
  await expect.poll(async () => (await small.boundingBox())!.y).toBeGreaterThan(code.y + code.height)
  await page.goBack()
  await expect.poll(async () => (await small.boundingBox())!.y).toBeLessThan(code.y)
})
