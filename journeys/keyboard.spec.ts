/*
 * Uses the app with keys alone and checks that the focus is somewhere sensible after each step.
 * walkTo presses Tab until the wanted element has the focus, press adds Enter and checks that the
 * focus was not lost, and turnTo moves along the tabs with the arrows. The long first test is one
 * chain: account, letter, chat, room, moment and purchase build on each other, so its steps cannot
 * be reordered freely. The shorter tests sign in by themselves and look at single controls.
 */
import type { Locator, Page } from '@playwright/test'
import { cloud, expect, test } from './journey'
import { CODE, choosePictures, front, inReach, keepOnDevice, linkTo, newPhone, signIn, untilSaid } from './people'

/** The focus of a frame, or of a window that the browser has left, hears no keys. */
const hearsKeys = (place: Locator) =>
  place.evaluate((element) => element === document.activeElement && document.hasFocus())

/** Walks with the tab key until something has the focus. */
async function walkTo(page: Page, wanted: Locator) {
  // A locator is looked up anew at each use, so this follows the page if it is redrawn during the
  // walk.
  const first = inReach(wanted).first()
  // The limit of 200 ends a walk that would otherwise circle for ever; the assertion after it then
  // reports the failure.
  for (let steps = 0; steps < 200 && !(await hearsKeys(first)); steps++) await page.keyboard.press('Tab')
  await expect(first).toBeFocused()
}

/** Walks to a button, or something else by its name, and presses Enter. Whatever opens or closes, something has the focus. */
async function press(
  page: Page,
  name: string | RegExp,
  place: Page | Locator = front(page),
  role: 'button' | 'link' = 'button',
) {
  // With a string the whole name has to match. For a regular expression Playwright ignores exact,
  // so patterns need their own ^ where the beginning counts.
  await walkTo(page, place.getByRole(role, { name, exact: true }))
  await page.keyboard.press('Enter')
  // If the focused element is removed and nothing takes over, :focus matches nothing and the count
  // is 0.
  await expect(page.locator(':focus')).toHaveCount(1)
}

/** Chooses a tab of the main page with the arrows. */
async function turnTo(page: Page, name: string) {
  const tabs = front(page).getByRole('tablist').last().getByRole('tab')
  // Given several tabs, walkTo stops at the first one in reach. From there arrows lead on, not
  // Tab.
  await walkTo(page, tabs)
  const wanted = tabs.filter({ hasText: name })
  while (!(await hearsKeys(wanted))) await page.keyboard.press('ArrowRight')
  await expect(wanted).toHaveAttribute('aria-selected', 'true')
}

test('the main road is walked by keys alone, and a screen reader hears where it is', async ({ page }) => {
  // Compares the name of whatever has the focus, and retries until it fits, so it also waits for a
  // new page to take the focus. A narrower place such as input:focus insists on a field.
  const heard = (name: string | RegExp, place = ':focus') => expect(page.locator(place)).toHaveAccessibleName(name)
  // Whoever stays in a room for a minute is offered a gift, which would take the keys.
  await page.addInitScript(keepOnDevice, [['free_gift_tips_dialog_shownnull', true] as [string, boolean]])
  await page.goto('/')
  await press(page, '同意并进入', page)
  await press(page, '其他号码登录', page)
  await walkTo(page, front(page).getByRole('checkbox', { name: '阅读并同意' }))
  await page.keyboard.press('Space')
  await press(page, '手机号登录')
  await heard('请输入手机号', 'input:focus')
  await page.keyboard.type('15012345678')
  await page.keyboard.press('Enter')
  await heard('请输入验证码', 'input:focus')
  await page.keyboard.type(CODE)
  // No Enter was pressed after the code: its last digit has to lead on by itself.
  await heard('丰富你的信息吧')
  await walkTo(page, front(page).getByRole('textbox', { name: '你叫什么呀' }))
  await page.keyboard.type('阿星')
  await press(page, '下一步')
  // The greetings come one after another in this order. Each is awaited by name before Escape, or
  // the key could hit the wrong one.
  for (const greeting of ['青少年模式', '每日签到', '首充特惠']) {
    await heard(greeting)
    await page.keyboard.press('Escape')
  }

  // Somebody else's letter, and one's own.
  await press(page, '热气球')
  await heard('海盐芝士')
  await page.keyboard.press('Escape')
  await press(page, /写一封信/)
  await press(page, '我想收到更多回复')
  await press(page, '好哒，去升热气球～')
  await walkTo(page, front(page).getByRole('textbox'))
  await page.keyboard.type('今晚的风很好，你那边呢？')
  await Promise.all([untilSaid(page, '热气球已升空～'), press(page, '升起热气球')])

  // A chat, with a photo.
  cloud.tell('closer', '15012345678', 10014, 20)
  await turnTo(page, '消息')
  await walkTo(page, front(page).getByRole('button', { name: /糯米团子/ }))
  await page.keyboard.press('Space')
  await heard(/糯米团子/)
  await press(page, '更多功能')
  // The wait for the file chooser must be there before the button is pressed, as the event is not
  // repeated.
  const gallery = page.waitForEvent('filechooser')
  await press(page, '照片')
  await (await gallery).setFiles('public/assets/icons/home_512.png')
  await press(page, '查看图片')
  // Escape is meant for the preview, so its picture has to be there first. Afterwards the focus
  // must be back on the button that opened it.
  await front(page, '/imagesPreview').locator('img').first().waitFor()
  await page.keyboard.press('Escape')
  await heard('查看图片')
  await press(page, '返回')

  // A room, a seat and a gift.
  await turnTo(page, '派对')
  await press(page, /陪你睡着/)
  await press(page, /^2 点击上麦/)
  // The seat carries the nickname once it is really taken; the gift comes after that.
  await front(page)
    .getByRole('button', { name: /^2 阿星/ })
    .waitFor()
  await press(page, '礼物')
  await press(page, /玫瑰/)
  await press(page, '赠送')
  // Being in the document is enough here: this name is for a screen reader and need not be
  // visible.
  await expect(page.getByRole('img', { name: '赠送成功: 玫瑰 × 1' })).toBeAttached()
  await page.keyboard.press('Escape')
  await heard('礼物')
  await press(page, '返回')

  // A moment. Without a key that leads out of the list one would walk through all moments there are.
  await turnTo(page, '广场')
  await press(page, '发布动态')
  await heard('发布动态')
  await walkTo(page, front(page).getByRole('textbox'))
  await page.keyboard.type('今天也要早点睡')
  await press(page, '发布')
  await press(page, '今天也要早点睡', front(page), 'link')
  await heard('阿星')
  await press(page, '返回')
  // Going back puts the focus on the link that was followed, not at the top of the list.
  await heard('今天也要早点睡')
  // Leaves the long list in one step. Otherwise the tabs that turnTo looks for might lie beyond
  // the 200 steps of walkTo.
  await page.keyboard.press('Control+End')

  // Diamonds, and the way out.
  await turnTo(page, '我的')
  await press(page, /^钻石/)
  await walkTo(page, front(page).getByRole('radio', { name: '60 ¥ 6.0' }))
  // In a group of radio buttons the arrow moves the choice itself, here from 60 to 300.
  await page.keyboard.press('ArrowRight')
  await expect(front(page).getByRole('radio', { name: '300 ¥ 30.0' })).toBeChecked()
  await press(page, '立即充值')
  // hearsKeys runs inside the frame here and asks the frame's own document, so the walk ends only
  // when the keys really arrive there.
  await walkTo(page, page.frameLocator('iframe[title=微信支付]').getByRole('button', { name: '立即支付' }))
  await page.keyboard.press('Enter')
  // Any balance from 300 to 399 fits: the 300 bought, and whatever was left before.
  await expect(front(page).locator('[data-name=balance]')).toHaveText(/^3\d\d$/)
  await expect(page.locator(':focus')).toHaveCount(1)
  await press(page, '返回')
  await press(page, '更多')
  await press(page, /其他设置/)
  await press(page, '退出登录')
  await heard('确定要退出登录吗？')
})

test('a birthday is chosen by keys: one stop for each wheel, and passing by turns none', async ({ page }) => {
  await signIn(page)
  await page.goto(linkTo('settingMineInfo'))
  await front(page).getByRole('button', { name: '生日' }).press('Enter')
  const [year, month, day] = ['年份', '月份', '日期'].map((name) => front(page).getByRole('listbox', { name }))
  await year!.press('ArrowDown')
  await expect(year!.getByRole('option', { selected: true })).toHaveText('2000年')
  await year!.press('Tab')
  await expect(month!).toBeFocused()
  // The month is passed with Tab and no arrow. It must keep its value, which the 05 in the final
  // date shows.
  await month!.press('Tab')
  await day!.press('ArrowUp')
  await expect(day!.getByRole('option', { selected: true })).toHaveText('19日')
  await front(page).getByRole('button', { name: '完成' }).press('Enter')
  await expect(front(page).getByRole('button', { name: '生日' })).toContainText('2000/05/19')
})

test('photos are put in order by keys, and one press too many opens nothing', async ({ page }) => {
  await signIn(page)
  await page.goto(linkTo('settingMinePhotos'))
  // Any image will do as a photo, so a screenshot saves having a file for it.
  const picture = await page.screenshot()
  await choosePictures(page, front(page).getByRole('button', { name: '添加' }), picture, picture)
  const later = front(page).getByRole('button', { name: '后移' }).first()
  await walkTo(page, later)
  const photos = () =>
    front(page)
      .locator('[data-hero]')
      .evaluateAll((all) => all.map((one) => one.dataset.hero))
  const [first, second] = await photos()
  await page.keyboard.press('Enter')
  await expect.poll(photos).toEqual([second, first])
  // The photo is already last now. A further Enter must change nothing, and the focus has to stay
  // on a button of the same name.
  await page.keyboard.press('Enter')
  await expect(page.locator(':focus')).toHaveAccessibleName('后移')
  expect(await photos()).toEqual([second, first])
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
  // The field lies behind the panel. Even a direct call to focus must not take the keyboard out of
  // the panel.
  await front(page).getByRole('textbox').focus()
  await expect(front(page).getByRole('textbox')).not.toBeFocused()
  await page.keyboard.press('Escape')
  await expect(panel).toBeHidden()
  await expect(open).toBeFocused()
  // The focus has not just returned, it can also be seen.
  await expect(open).toHaveCSS('outline-style', 'solid')
})

test('a quick key is heard by a panel that has just opened', async ({ page }) => {
  await signIn(page)
  await page.goto(linkTo('chatDetails?id=10014'))
  const open = front(page).getByRole('button', { name: '礼物' })
  const rose = front(page).getByRole('dialog', { name: '礼物' }).getByRole('button', { name: '玫瑰' })
  // Opened and closed once, so that the gift is already in the document, though hidden, when its
  // handle is taken below.
  await open.press('Enter')
  await rose.waitFor()
  await page.keyboard.press('Escape')
  await expect(rose).toBeHidden()
  // In one go: both come within a few milliseconds, as keys do that are pressed by a program.
  const [from, to] = [await open.elementHandle(), await page.getByText('玫瑰').first().elementHandle()]
  await page.evaluate(
    async ([button, gift]) => {
      ;(button as HTMLElement).click()
      // While an ancestor is inert the gift cannot be used. Checking once per frame lets the click
      // follow as soon as the panel is opened up.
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
  // Each chat needs the id of the other person, so both have to be signed in before either link
  // can be made.
  await page.goto(linkTo(`chatDetails?id=${bo.id}`))
  await bo.page.goto(linkTo(`chatDetails?id=${mei.id}`))
  await front(page).getByRole('textbox').fill('在吗？')
  await front(page).getByRole('textbox').press('Enter')
  await front(bo.page).getByText('在吗？').waitFor()
  await front(bo.page).getByRole('textbox').fill('在的')
  await front(bo.page).getByRole('textbox').press('Enter')
  // The message counts only inside a live region, since that is what a screen reader announces
  // unasked. Its text is found as the name of an image.
  await expect(page.locator('[aria-live]').getByRole('img', { name: '在的' })).toBeAttached()
})
