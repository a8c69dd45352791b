/*
 * Somebody records a voice greeting for newcomers, first too briefly and then long enough, listens
 * to it and hands it in. The second journey refuses the microphone and expects the page to explain
 * it.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './journey'
import { front, linkTo, signIn, untilSaid } from './people'

const openGreeting = (page: Page) => page.goto(linkTo('newcomerSayhiSetting'))

test('one says hello to newcomers, hears it, and is asked before it is lost', async ({ page }) => {
  await signIn(page)
  await page.goto('/')
  await openGreeting(page)
  const button = (name: string) => front(page).getByRole('button', { name })
  // The page taps by itself: a tap from outside may take a busy machine more than five seconds.
  const stopAtOnce = page.waitForFunction((name) => {
    const stop = [...document.querySelectorAll('button')].find((button) => button.textContent === name)
    stop?.click()
    return stop
  }, '点击停止录制')
  const isTooShort = untilSaid(page, '声音招呼不能低于5秒哦~')
  await button('点击进行声音录制').click()
  await Promise.all([stopAtOnce, isTooShort])

  // Leaving during a recording brings up a question, and the recording goes on after it.
  await button('返回').click()
  await button('继续录制').click()
  // Six seconds or more, in one digit or two, are past the least length of five.
  await expect(front(page).getByText(/^([6-9]|\d\d)s$/)).toBeVisible()
  await button('点击停止录制').click()
  await button('播放').click()
  await expect(button('暂停')).toBeVisible()
  await Promise.all([untilSaid(page, '设置成功'), button('提交语音').click()])
  await openGreeting(page)
  await expect(button('审核中')).toBeVisible()
})

test('without a microphone nothing is recorded, and the page says why', async ({ browser }) => {
  // A context of its own, since this one must not be granted any permission.
  const page = await (await browser.newContext({ permissions: [] })).newPage()
  // Set before the app's code runs, so that its request for the microphone is refused at once with
  // the error a browser gives.
  await page.addInitScript(() => {
    navigator.mediaDevices.getUserMedia = () => Promise.reject(new DOMException('no', 'NotAllowedError'))
  })
  await signIn(page)
  await page.goto('/')
  await openGreeting(page)
  await front(page).getByRole('button', { name: '点击进行声音录制' }).click()
  await expect(front(page).getByText('需要相关权限才能使用此功能，请在设置中开启')).toBeVisible()
  await front(page).getByRole('button', { name: '知道了' }).click()
  // After the explanation the page is as before, ready for another try.
  await expect(front(page).getByRole('button', { name: '点击进行声音录制' })).toBeVisible()
})
