import { expect, test } from './journey'
import { CODE, front, linkTo, newPhone, signIn } from './people'

test('a birthday is chosen by keys: one stop for each wheel, and passing by turns none', async ({ page }) => {
  await signIn(page)
  await page.goto(linkTo('settingMineInfo'))
  await front(page).getByRole('button', { name: '生日' }).press('Enter')
  const [year, month, day] = ['年份', '月份', '日期'].map((name) => front(page).getByRole('listbox', { name }))
  await year!.press('ArrowDown')
  await expect(year!.getByRole('option', { selected: true })).toHaveText('2000年')
  await year!.press('Tab')
  await expect(month!).toBeFocused()
  await month!.press('Tab')
  await day!.press('ArrowUp')
  await expect(day!.getByRole('option', { selected: true })).toHaveText('19日')
  await front(page).getByRole('button', { name: '完成' }).press('Enter')
  await expect(front(page).getByRole('button', { name: '生日' })).toContainText('2000/05/19')
})

test('a screen reader hears where it is at each step of signing up', async ({ page }) => {
  const heard = (name: string, place = ':focus') => expect(page.locator(place)).toHaveAccessibleName(name)
  await page.goto('/')
  await page.getByRole('button', { name: '同意并进入' }).press('Enter')
  await page.getByRole('button', { name: '其他号码登录' }).press('Enter')
  await page.getByRole('checkbox', { name: '阅读并同意' }).click()
  await page.getByRole('button', { name: '手机号登录' }).press('Enter')
  await heard('请输入手机号', 'input:focus')
  await page.keyboard.type('15012345678')
  await page.keyboard.press('Enter')
  await heard('请输入验证码', 'input:focus')
  await page.keyboard.type(CODE)
  await heard('丰富你的信息吧')
  await front(page).getByRole('textbox', { name: '你叫什么呀' }).fill('阿星')
  await front(page).getByRole('button', { name: '下一步' }).press('Enter')
  for (const greeting of ['青少年模式', '每日签到', '首充特惠']) {
    await heard(greeting)
    await page.keyboard.press('Escape')
  }
  await page.getByRole('button', { name: '热气球' }).first().press('Enter')
  await heard('海盐芝士')
})

test('the gift panel takes the keyboard, tells what is chosen, and gives it back on Escape', async ({ page }) => {
  await signIn(page)
  await page.goto(linkTo('chatDetails?id=10014'))
  const open = front(page).getByRole('button', { name: '礼物' })
  await open.press('Enter')
  const panel = front(page).getByRole('dialog', { name: '礼物' })
  await expect(panel).toBeFocused()
  await panel.getByRole('button', { name: '玫瑰' }).press('Enter')
  await expect(panel.getByRole('button', { pressed: true })).toHaveText(/玫瑰/)
  await front(page).getByRole('textbox').focus()
  await expect(front(page).getByRole('textbox')).not.toBeFocused()
  await page.keyboard.press('Escape')
  await expect(panel).toBeHidden()
  await expect(open).toBeFocused()
})

test('a quick key is heard by a panel that has just opened', async ({ page }) => {
  await signIn(page)
  await page.goto(linkTo('chatDetails?id=10014'))
  const open = front(page).getByRole('button', { name: '礼物' })
  const rose = front(page).getByRole('dialog', { name: '礼物' }).getByRole('button', { name: '玫瑰' })
  await open.press('Enter')
  await rose.waitFor()
  await page.keyboard.press('Escape')
  await expect(rose).toBeHidden()
  // In one go: both come within a few milliseconds, as keys do that are pressed by a program.
  const [from, to] = [await open.elementHandle(), await page.getByText('玫瑰').first().elementHandle()]
  await page.evaluate(
    async ([button, gift]) => {
      ;(button as HTMLElement).click()
      while (gift!.closest('[inert]')) await new Promise(requestAnimationFrame)
      gift!.closest('button')!.click()
    },
    [from, to] as const,
  )
  await expect(rose).toHaveAttribute('aria-pressed', 'true')
})

test('a screen reader hears what comes into an open chat', async ({ page, browser }) => {
  const mei = await signIn(page, { nickname: '小梅' })
  const bo = await newPhone(browser, { nickname: '阿博' })
  await page.goto(linkTo(`chatDetails?id=${bo.id}`))
  await bo.page.goto(linkTo(`chatDetails?id=${mei.id}`))
  await front(page).getByRole('textbox').fill('在吗？')
  await front(page).getByRole('textbox').press('Enter')
  await front(bo.page).getByText('在吗？').waitFor()
  await front(bo.page).getByRole('textbox').fill('在的')
  await front(bo.page).getByRole('textbox').press('Enter')
  await expect(front(page).locator('[aria-live]').getByRole('img', { name: '在的' })).toBeAttached()
})
