import type { Browser, Locator, Page } from '@playwright/test'
import type { JourneyPerson } from '../testing/openJourneyCloud'
import { cloud, expect } from './journey'

export const CODE = '123456'

/**
 * The page, sheet or dialog on top, once it takes taps. With a `name` (or its beginning) only this one: until it has
 * opened, the one before is in front, and may hold the same words.
 */
export const front = (page: Page, name = '') =>
  page.locator(`.layer${name && `[data-name^="${name}"]`}:not([inert], .is-entering)`)

/** Leaves out what takes no taps, such as the tabs beside the chosen one: they hold the same words. */
export const inReach = (places: Locator) => places.and(places.page().locator(':not([inert], [inert] *)'))

/** Where something is, once it has come to rest and takes taps. */
export async function placeOf(thing: Locator) {
  await thing.hover({ trial: true })
  return (await thing.boundingBox())!
}

/** The app's address with a link in it, as a foreign page has it. */
export const foreignLinkTo = (path: string) => `/?link=${encodeURIComponent(`pelmo://${path}`)}`

/** The same as the phone opens it, when one of the app's notifications is tapped: nothing is asked. */
export const linkTo = (path: string) => `${foreignLinkTo(path)}&key=journey`

/** Opens a link in the running app. */
export async function openByLink(page: Page, path: string) {
  await page.locator('.layer[data-name^="/main"]').waitFor({ state: 'attached' })
  await page.locator('.layer[data-name="/splash"]').waitFor({ state: 'detached' })
  await page.evaluate((link) => postMessage(link), `pelmo://${path}`)
}

/**
 * Lets this page start signed in, without the dialogs that greet people (see `openJourneyCloud`): as somebody new, or
 * as the resident with this `phone`.
 */
export async function signIn(page: Page, known: JourneyPerson = {}) {
  const { stored, ...person } = cloud.signIn(known)
  await page.addInitScript(keepOnDevice, stored)
  return person
}

/** Runs in the page. Stores what a signed-in device holds, unless the app has stored something already. */
export function keepOnDevice(entries: readonly [string, unknown][]) {
  if (self !== top || self.origin === 'null') return
  if (localStorage.length > 0) return
  localStorage.setItem('notice_key', 'journey') // as in `linkTo`
  for (const [key, value] of entries) localStorage.setItem(`pelmo/${key}`, JSON.stringify(value))
}

/**
 * Settles once the whole app lies on the device, which takes a busy machine a while. The journey has to allow the worker:
 * `test.use({ serviceWorkers: 'allow' })`.
 */
export const untilKept = (page: Page, title = 'Lumiq') =>
  expect
    .poll(() => page.evaluate(async () => navigator.serviceWorker.controller && (await caches.match('/'))?.text()), {
      timeout: 90_000,
    })
    .toContain(`<title>${title}</title>`)

/** Somebody else, signed in on a phone of their own. */
export async function newPhone(browser: Browser, known: JourneyPerson = {}) {
  const page = await (await browser.newContext()).newPage()
  return { page, ...(await signIn(page, known)) }
}

/** Opens the login page, through the privacy terms. */
export async function openLogin(page: Page) {
  await page.goto('/')
  await page.getByText('同意并进入').click()
  await page.getByText('其他号码登录').click()
}

/** Signs in on the login page, with a phone number and the printed code. */
export async function typeNumberAndCode(page: Page, phone: string, code = CODE) {
  await page.getByRole('checkbox', { name: '阅读并同意' }).click()
  await page.getByText('手机号登录').click()
  await page.getByRole('textbox', { name: '请输入手机号' }).fill(phone)
  await page.getByRole('button', { name: '下一步' }).click()
  await page.getByRole('textbox', { name: '请输入验证码' }).pressSequentially(code)
}

/** A finger on the touch screen. A mouse would send other events. */
export async function fingerOn(page: Page) {
  const devTools = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    devTools.send('Input.dispatchTouchEvent', { type, touchPoints })
  return {
    down: (x: number, y: number) => touch('touchStart', { x, y }),
    move: (x: number, y: number) => touch('touchMove', { x, y }),
    lift: () => touch('touchEnd'),
    async pull(x: number, y: number, distance: number) {
      await touch('touchStart', { x, y })
      for (let step = 1; step <= 5; step++) await touch('touchMove', { x, y: y + (distance * step) / 5 })
      await page.waitForTimeout(200) // held still, so that the list is not flung
      await touch('touchEnd')
    },
  }
}

/**
 * Taps twice within 90 ms, by the time stamps of the taps: a busy machine may take longer to pass the second one on, or
 * to run what happens in `between`.
 */
export async function tapTwice(page: Page, place: Locator, between?: () => Promise<unknown>) {
  const { x, y, width, height } = await placeOf(place)
  const devTools = await page.context().newCDPSession(page)
  const tap = (timestamp: number) => {
    const touchPoints = [{ x: x + width / 2, y: y + height / 2 }]
    return Promise.all([
      devTools.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints, timestamp }),
      devTools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [], timestamp }),
    ])
  }
  const now = Date.now() / 1000
  const first = tap(now)
  await (between ?? (() => new Promise((go) => setTimeout(go, 90))))()
  await Promise.all([first, tap(now + 0.09)])
  await new Promise((go) => setTimeout(go, 400)) // a tap right behind them would count as a third
}

/**
 * Settles once something has been seen that soon goes by itself, such as one with these `words`: a busy machine may look
 * too late. Call it before what brings it.
 */
export const untilSeen = (page: Page, selector: string, words = '') =>
  page.waitForFunction(
    ([selector, words]) =>
      [...document.querySelectorAll(selector)].some(
        (one) => one.textContent.includes(words) && one.checkVisibility({ visibilityProperty: true }),
      ),
    [selector, words] as const,
  )

/**
 * Settles once the app has told the outcome of an action, for which it takes two seconds. Call it before the action, as
 * `untilSeen`.
 */
export const untilSaid = (page: Page, words: string) => untilSeen(page, '[role=status] .toast', words)

/** Sends a banner that leads somewhere, and taps it. It flies on after a few seconds: a busy machine needs another one. */
export const tapBanner = (page: Page, phone: string, words: string, link: string) =>
  expect(async () => {
    // The app connects to the message service a moment after the page is there.
    expect(cloud.tell('banner', words, `link=pelmo://${link}`, `to=${phone}`)).toContain('1 see it')
    await page.getByText(words).click({ timeout: 5000 })
  }).toPass()

/** Slows all animations down ten times, so that a test can catch what is only there for a moment. */
export async function slowAnimations(page: Page) {
  const devTools = await page.context().newCDPSession(page)
  await devTools.send('Animation.enable')
  await devTools.send('Animation.setPlaybackRate', { playbackRate: 0.1 })
}

/** Taps `button` and chooses pictures in the gallery that it opens. */
export async function choosePictures(page: Page, button: Locator, ...pictures: Buffer[]) {
  const gallery = page.waitForEvent('filechooser')
  await button.click()
  await (await gallery).setFiles(pictures.map((buffer, at) => ({ name: `${at}.png`, mimeType: 'image/png', buffer })))
}

/** A seat in the open room. While one is still entering there are none. */
export const seat = (page: Page, number: number) =>
  front(page, '/room').getByRole('button', { name: new RegExp(`^${number} `) })

/** From the list of those in a room its owner opens somebody's card, and invites them to a seat. */
export async function inviteToSeat(owner: Page, guest: Page, name: string) {
  await front(owner).getByRole('button', { name: '在线用户' }).click()
  await front(owner).getByText(name).click()
  await front(owner).getByRole('button', { name: '踢出房间' }).waitFor() // the list invites as well
  await front(owner).getByRole('button', { name: '邀请上麦' }).click()
  await expect(front(guest).getByText('邀请你上麦聊天')).toBeVisible()
}

/** The owner of a room puts out the person whose card is open. */
export async function putOut(owner: Page, guest: Page) {
  await front(owner).getByRole('button', { name: '踢出房间' }).click()
  await Promise.all([
    untilSaid(guest, '你已被踢出，剩余30分钟解封'),
    front(owner).getByRole('button', { name: '30 分钟' }).click(),
  ])
}

/** The id of a room, by its title. */
export const roomCalled = (title: string) => cloud.tell('rooms').match(new RegExp(`^ *(\\d+).*${title}`, 'm'))![1]!

/** Balloons never stand still: while a busy machine passes the tap on, one may have flown out from under it. */
export async function catchBalloon(page: Page) {
  const letter = page.locator('.layer[data-name="balloon_dialog"]')
  await expect(async () => {
    if (await letter.count()) return
    // The last one is the nearest, and so the largest.
    const { x, y, width, height } = (await front(page).getByRole('button', { name: '热气球' }).last().boundingBox())!
    await page.touchscreen.tap(x + width / 2, y + height / 2)
    await expect(letter).toBeAttached({ timeout: 3000 })
  }).toPass()
}
