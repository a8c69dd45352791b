/*
 * Checks the web pages that the app shows in an iframe: how they are opened, lead on, are closed
 * and are named. The tests act on both sides, through front for the app's own bar and buttons and
 * through inside for the page in the frame, and see that a step on one side has its effect on the
 * other. In the last test a foreign host stands in the frame, and the test itself answers for it.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './journey'
import { foreignLinkTo, front, linkTo, openLogin, signIn } from './people'

/** The web page that the app shows. */
const inside = (page: Page) => front(page).frameLocator('iframe')

test('the levels page stands in the app, from another host, and its own arrow closes it', async ({ page }) => {
  await signIn(page)
  await page.goto('/')
  await page.getByRole('tab', { name: '我的' }).click()
  await page.getByRole('button', { name: '等级' }).first().click()
  await inside(page).getByRole('heading', { name: '等级说明' }).waitFor()
  // The main frame comes first in the list, and the page that was put in last comes at its end.
  expect(new URL(page.frames().at(-1)!.url()).hostname).toBe('127.0.0.1')
  await expect(front(page).locator('header')).toBeHidden()
  await inside(page).getByRole('button', { name: '返回' }).click()
  // The layer must be gone, not merely hidden: no element may match.
  await expect(page.locator('.layer[data-name="/web"]')).toHaveCount(0)
  await expect(page.getByRole('tab', { name: '我的' })).toBeVisible()
})

test('the terms are read from the login page; without a network the page says so, and comes by itself once there is one', async ({
  page,
  context,
}) => {
  await openLogin(page)
  await context.setOffline(true)
  await page.getByText('《用户协议》').click()
  await front(page).getByText('点击重试').waitFor()
  // Nobody taps 点击重试 after this: the page has to load by itself.
  await context.setOffline(false)
  await inside(page).getByText('你需要年满 18 周岁').waitFor()
  await expect(front(page).locator('header')).toContainText('Lumiq 用户协议')

  await front(page).getByRole('button', { name: '更多' }).click()
  await page.getByRole('button', { name: '刷新' }).click()
  await inside(page).getByText('你需要年满 18 周岁').waitFor()
  // One step back leads to the login page, although the terms were loaded anew in between.
  await page.goBack()
  await expect(front(page)).toHaveAttribute('data-name', /login/)
})

test('who certifies their name sees it in the settings', async ({ page }) => {
  await signIn(page)
  await page.goto('/')
  await page.getByRole('tab', { name: '我的' }).click()
  await page.getByRole('button', { name: '更多', exact: true }).click()
  await front(page).getByRole('button', { name: '安全设置' }).click()
  await front(page).getByText('实名认证').click()
  // Two taps in quick succession must end in the same answer as a single one.
  await inside(page).getByRole('button', { name: '完成认证' }).dblclick()
  await inside(page).getByRole('button', { name: '好的' }).click()
  await front(page).getByText('已认证').waitFor()
})

test('a page leads on and back again; the phone’s own back closes it from anywhere; some may not lead on', async ({
  page,
}) => {
  await signIn(page)
  await page.goto(linkTo('web?url=/pages/tryout'))
  const toLevels = inside(page).getByRole('link', { name: '/levels' })
  const levels = inside(page).getByRole('heading', { name: '等级说明' })
  await toLevels.click()
  await levels.waitFor()
  await inside(page).getByRole('button', { name: '返回' }).click()
  await toLevels.click()
  await levels.waitFor()
  // The frame has gone to the levels, back, and to the levels again. One step back must close it
  // all, not just undo the last link.
  await page.goBack()
  await expect(page.locator('.layer[data-name^="/web"]')).toHaveCount(0)

  await page.goto(linkTo('web?url=/pages/tryout&allow_web_nav=false'))
  // This tap must lead nowhere: the button used next belongs to the page that holds the link.
  await toLevels.click()
  await inside(page).getByRole('button', { name: 'getDeviceInfo' }).click()
  await expect(inside(page).locator('#answer')).toContainText('isApp')
})

test('who wants a room certifies their name on the way, and is in it', async ({ page }) => {
  await signIn(page)
  await page.goto('/')
  await page.getByRole('tab', { name: '派对' }).click()
  await page.getByRole('button', { name: '我的房间' }).click()
  await front(page).getByText('需要实名认证才可以创建房间').waitFor()
  await front(page).getByRole('button', { name: '确认' }).click()
  await inside(page).getByRole('button', { name: '完成认证' }).click()
  await inside(page).getByRole('button', { name: '好的' }).click()
  // There is no second tap on 我的房间: the certification leads on to the room that was asked for.
  await front(page).getByText('新朋友的派对房').waitFor()
})

test('a page that isn’t ours shows its host, whatever the link calls it', async ({ page }) => {
  const host = 'lumiq.example.signing-in-safely.foe.example'
  // Routed for the whole context, since the page that opens at the end is another one than the
  // page under test.
  await page.context().route(`https://${host}/`, (route) =>
    route.fulfill({
      contentType: 'text/html; charset=utf-8',
      body: '<title>Lumiq</title><h1>登录</h1><input><a href="https://foe.example/">继续</a>',
    }),
  )
  await signIn(page)
  // The link brings a title of its own and asks to hide the bar. Below, the host is shown
  // nonetheless, and that title isn't.
  await page.goto(foreignLinkTo(`web?url=https://${host}/&title=Lumiq 登录&show_app_nav_bar=false`))
  // The foreign page lies one frame deeper, in an iframe within the app's iframe.
  const stranger = inside(page).frameLocator('iframe')
  await stranger.getByRole('heading', { name: '登录' }).waitFor()
  await expect(front(page).getByRole('heading', { name: host })).toBeVisible()
  await expect(front(page)).not.toContainText('Lumiq 登录')

  // Where it leads nobody could see.
  await stranger.getByRole('link', { name: '继续' }).click()
  await front(page).getByRole('button', { name: '用浏览器打开' }).click()
  // The address is that of the page the app was given, not that of the link tapped inside it. It
  // is polled, as the new page needs time to open.
  await expect.poll(() => page.context().pages().at(-1)!.url()).toBe(`https://${host}/`)
})
