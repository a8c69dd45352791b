/*
 * These journeys go through the ways into the app and out of it: signing up by number, one click
 * or WeChat, refusing the terms, being banned, signing out and deleting the account. Most steps
 * need the one before, because a page opens only after the consent, number or code that leads to
 * it. Requests are made to fail on purpose where the page has to tell the truth about it, and
 * reloads show what the device remembers.
 */
import { expect, test } from './journey'
import { CODE, front, openLogin, signIn, typeNumberAndCode, untilSaid } from './people'

test('a new person agrees, signs up, stays in after a reload, and signs out', async ({ page }) => {
  await page.goto('/')
  await page.getByText('《隐私政策》', { exact: true }).click()
  await expect(page.frameLocator('iframe').locator('body')).toContainText('隐私')
  await page.getByRole('button', { name: '返回' }).click()
  await page.getByText('同意并进入').click()
  await page.getByText('其他号码登录').click()

  await page.waitForTimeout(400) // a second tap at the same place, and as quick as here, would go with the first
  // Without consent this tap only brings up the question that the next line agrees to, so the
  // login has to be tapped once more.
  await page.getByText('手机号登录').click()
  await page.getByText('同意并继续使用').click()
  await page.getByText('手机号登录').click()
  await page.getByRole('textbox', { name: '请输入手机号' }).pressSequentially('15012345678')
  // The field groups the digits by three, four and four: 15012345678 is shown as 150 1234 5678.
  await expect(page.getByRole('textbox', { name: '请输入手机号' })).toHaveValue('150 1234 5678')
  await page.getByRole('button', { name: '下一步' }).click()
  // No button follows the code: with its sixth digit the app goes on by itself to the questions
  // about the person.
  await page.getByRole('textbox', { name: '请输入验证码' }).pressSequentially('123456')
  await page.getByRole('radio', { name: '男生' }).click()
  await page.getByRole('textbox', { name: '你叫什么呀' }).fill('阿星')
  // The page of the phone number has a button with the same words, so only the one in front is
  // meant.
  await front(page).getByRole('button', { name: '下一步' }).click()
  // What greets somebody on their first day: the child lock, the week's check-in, an offer.
  const greeted = async (...buttons: string[]) => {
    // One greeting follows another, and each click waits until its button is in front. The order
    // of the names therefore has to be the order in which the greetings come.
    for (const name of buttons) await front(page).getByRole('button', { name }).click()
  }
  await greeted('我知道了', '关闭', '关闭')

  await page.reload()
  // Of the three greetings one comes back after a reload; the others count as seen.
  await greeted('关闭')
  await page.getByRole('tab', { name: '我的' }).click()
  await page.getByRole('button', { name: '更多', exact: true }).click()
  await page.getByText('其他设置').click()
  await page.getByText('退出登录').click()
  await page.getByRole('dialog').getByText('确认').click()
  await expect(page.getByText('其他号码登录')).toBeVisible()
  // The second look proves that the sign-out was stored, and did not just change the page.
  await page.reload()
  await expect(page.getByText('其他号码登录')).toBeVisible()
})

test('signing up loses nothing that was filled in, and speaks of no code that was not sent', async ({ page }) => {
  await openLogin(page)
  await page.getByRole('checkbox', { name: '阅读并同意' }).click()
  await page.getByText('手机号登录').click()
  await page.getByRole('textbox', { name: '请输入手机号' }).fill('15012345678')
  // The request for the code fails, yet the page for the code opens, and must not claim that a
  // message is on its way.
  await page.route('**/user/send_sms', (route) => route.abort())
  await page.getByRole('button', { name: '下一步' }).click()
  await expect(front(page).getByText('未能发送至手机')).toBeVisible()
  // Lifted before the tap on "send again", so that this request reaches the server and the words
  // change.
  await page.unroute('**/user/send_sms')
  await front(page).getByRole('button', { name: '重新发送' }).click()
  await expect(front(page).getByText('已发送至手机')).toBeVisible()
  const code = front(page).getByRole('textbox', { name: '请输入验证码' })
  await code.pressSequentially(CODE)
  // A locator is looked up anew at each use. This one and `code` therefore still work after going
  // back and after the reload.
  const nickname = front(page).getByRole('textbox', { name: '你叫什么呀' })
  await nickname.fill('阿星')
  await front(page).getByRole('radio', { name: '男生' }).click()

  await page.goBack()
  // Going back has led to the page of the code. Typing it again opens the questions a second time,
  // with the name still filled in.
  await code.pressSequentially(CODE)
  await expect(nickname).toHaveValue('阿星')

  await page.reload()
  // The terms were accepted before the reload and are not asked again, so the journey goes on
  // right at the choice of logins.
  await page.getByText('其他号码登录').click()
  await typeNumberAndCode(page, '15012345678')
  await expect(nickname).toHaveValue('阿星')
  await expect(front(page).getByRole('radio', { name: '男生' })).toBeChecked()

  // Whoever would rather sign in with one click finds the way back to it.
  for (const seen of ['请输入验证码', '请输入手机号']) {
    // From the questions the way back leads over the code to the number. Each page is awaited, or
    // the next step back could come while the last one is still under way.
    await page.goBack()
    await expect(front(page).getByRole('textbox', { name: seen })).toBeVisible()
  }
  await page.goBack()
  await front(page).getByRole('button', { name: '返回' }).click()
  await expect(page.getByText('一键登录')).toBeVisible()
})

test('who refuses the terms leaves the app, and is asked again', async ({ page }) => {
  await page.goto('/')
  await page.getByText('不同意', { exact: true }).click()
  await page.getByText('不同意并退出').click()
  // A web page cannot end itself as an app does, so these words take the place of everything else.
  await expect(page.locator('body')).toHaveText('Lumiq 已关闭')
  await page.reload()
  // A refusal is not kept: the next start asks for the same consent.
  await expect(page.getByText('同意并进入')).toBeVisible()
})

test('one click and WeChat lead in as well, and a small phone shows all that is asked', async ({ page }) => {
  await page.setViewportSize({ width: 320, height: 568 })
  await page.goto('/')
  await page.getByText('同意并进入').click()
  await page.getByText('一键登录').click()
  // The first click came without the tick and is answered by this hint alone. Only the click after
  // ticking signs in.
  await page.getByText('请先勾选同意').waitFor()
  await page.getByRole('checkbox', { name: '同意', exact: true }).click()
  await page.getByText('一键登录').click()
  await expect(page.getByText('丰富你的信息吧')).toBeVisible()
  // A ratio of 1 demands the whole button on the screen of 320 by 568, not just an edge of it.
  await expect(page.getByRole('button', { name: '1995年' })).toBeInViewport({ ratio: 1 })
  await page.reload()
  // The sign-up was left unfinished, so the reload leads back to the logins and the same phone can
  // try WeChat.
  await page.getByText('其他号码登录').click()
  await page.getByRole('checkbox', { name: '阅读并同意' }).click()
  await page.getByRole('button', { name: '微信登录' }).click()
  await page.getByText('微信好友1').click()
  await expect(page.getByText('丰富你的信息吧')).toBeVisible()
})

test('above the keyboard of a small phone the way on stays in sight', async ({ page }) => {
  await openLogin(page)
  await page.getByRole('checkbox', { name: '阅读并同意' }).click()
  await page.getByText('手机号登录').click()
  // The browser has no keyboard on the screen. A window of only 260 pixels in height leaves the
  // room that one would.
  await page.setViewportSize({ width: 320, height: 260 })
  await expect(page.getByRole('textbox', { name: '请输入手机号' })).toBeInViewport({ ratio: 1 })
  await expect(page.getByRole('button', { name: '下一步' })).toBeInViewport({ ratio: 1 })
})

test('a banned person reads why; the right code is typed over a wrong one', async ({ page }) => {
  await openLogin(page)
  // The message soon goes by itself, so waiting for it starts before the code is typed.
  await Promise.all([untilSaid(page, '登录失败: 验证码错误'), typeNumberAndCode(page, '13800000003', '000000')])
  await expect(page.getByRole('textbox', { name: '请输入验证码' })).toHaveValue('000000')
  // Typed without touching the field or clearing it: the new digits have to take the place of
  // 000000. Were they added behind it, the code would stay wrong and the dialog with the reason
  // would not come.
  await page.keyboard.type('123456')
  await expect(page.getByRole('dialog')).toContainText('support@lumiq.example')
})

test('without a network no account is deleted, and with one it is', async ({ page, context }) => {
  await signIn(page)
  await page.goto('/')
  await page.getByRole('tab', { name: '我的' }).click()
  await page.getByRole('button', { name: '更多', exact: true }).click()
  await page.getByText('其他设置').click()
  // The settings have to be there before the network goes, or the test would meet a page that
  // could not load.
  await page.getByText('申请注销').waitFor()
  await context.setOffline(true)
  await page.getByText('申请注销').click()
  await Promise.all([
    untilSaid(page, '网络连接失败，请检查网络设置'),
    front(page).getByRole('button', { name: '注销账号' }).click(),
  ])
  await context.setOffline(false)
  // The attempt that failed has closed its dialog, so the way to it starts again from the
  // settings.
  await page.getByText('申请注销').click()
  await front(page).getByRole('button', { name: '注销账号' }).click()
  await expect(page.getByText('其他号码登录')).toBeVisible()
})
