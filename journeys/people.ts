import { execFileSync } from 'node:child_process'
import type { Locator, Page } from '@playwright/test'

export const CODE = '123456'
let last = 0

/** A number nobody has used, in any worker of this run. */
export const newNumber = () =>
  `15${String(process.env.TEST_PARALLEL_INDEX ?? 0)}${String(Date.now() % 1_000_000).padStart(6, '0')}${String(++last % 100).padStart(2, '0')}`

/** The page, sheet or dialog that takes the taps now: one that is still coming takes none, also not for a web page in it. */
export const front = (page: Page) => page.locator('.layer:not([inert], .is-entering)')

/** The app's address with a link in it. */
export const linkTo = (path: string) => `/?link=${encodeURIComponent(`pelmo://${path}`)}`

/** Whoever has never paid is offered a first top-up now and then: at a start, after a room. */
export const firstTopUpOffer = (page: Page) => page.locator('.layer[data-name="first_charge_dialog"]:not([inert])')

/** The first start of a day greets with the week's check-ins and with an offer; later a page asks to let notices in. */
export async function closeGreetings(page: Page) {
  const signing = page.locator('.layer[data-name="signing_dialog"]:not([inert])')
  const close = async (dialog: Locator) => {
    // A page that opens just then covers it.
    await dialog
      .getByRole('button', { name: '关闭' })
      .click({ timeout: 3000 })
      .catch(() => {})
  }
  const notices = page.locator('.layer[data-name="center_notification_tips"]:not([inert])')
  for (const dialog of [signing, firstTopUpOffer(page), notices])
    await page.addLocatorHandler(dialog, close, { noWaitAfter: true })
}

/** Through the privacy terms to the login page. */
export async function openLogin(page: Page, address = '/') {
  await closeGreetings(page)
  await page.goto(address)
  await page.getByText('同意并进入').click()
  await page.getByText('其他号码登录').click()
}

/** From the login page, with a phone number and the printed code. */
export async function typeNumberAndCode(page: Page, phone: string, code = CODE) {
  await page.getByRole('checkbox', { name: '阅读并同意' }).click()
  await page.getByText('手机号登录').click()
  await page.getByRole('textbox', { name: '请输入手机号' }).fill(phone)
  await page.getByRole('button', { name: '下一步' }).click()
  await page.getByRole('textbox', { name: '请输入验证码' }).pressSequentially(code)
}

export async function register(page: Page, nickname: string) {
  // Comes up while the main page is left alone for a moment: on a busy machine, right under the next tap.
  const rating = page.locator('.layer[data-name="app_review_custom_dialog"]:not([inert])')
  await page.addLocatorHandler(rating, () => rating.getByRole('button', { name: '关闭' }).click())
  await page.getByRole('textbox', { name: '你叫什么呀' }).fill(nickname)
  await front(page).getByRole('button', { name: '下一步' }).click()
  await page.getByRole('tab', { name: '首页' }).waitFor()
  await page.getByText('我知道了').click() // of the child lock everybody hears first
}

/** A new person on the main page. */
export async function signUp(page: Page, nickname = '新朋友', phone = newNumber()) {
  await openLogin(page)
  await typeNumberAndCode(page, phone)
  await register(page, nickname)
  return phone
}

/** One finger on the screen; a mouse would not lift as it does. */
export async function fingerOn(page: Page) {
  const line = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    line.send('Input.dispatchTouchEvent', { type, touchPoints })
  return {
    down: (x: number, y: number) => touch('touchStart', { x, y }),
    lift: () => touch('touchEnd'),
    async pull(x: number, y: number, way: number) {
      await touch('touchStart', { x, y })
      for (let step = 1; step <= 5; step++) await touch('touchMove', { x, y: y + (way * step) / 5 })
      await page.waitForTimeout(200) // held still: it is not thrown
      await touch('touchEnd')
    },
  }
}

/** Taps `button` and chooses pictures in the gallery that it opens. */
export async function choosePictures(page: Page, button: Locator, ...pictures: Buffer[]) {
  const gallery = page.waitForEvent('filechooser')
  await button.click()
  await (await gallery).setFiles(pictures.map((buffer, at) => ({ name: `${at}.png`, mimeType: 'image/png', buffer })))
}

/** What the outside does on its own: `npm run cloud -- …`. */
export const tellCloud = (...words: string[]) =>
  execFileSync('node', ['tools/cloud.mjs', ...words], {
    encoding: 'utf8',
    env: { ...process.env, PORT: process.env.PORT ?? '8099', CLOUD_FOLDER: 'test-results/cloud' },
  })
