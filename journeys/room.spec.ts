/*
 * Lets several phones meet in voice rooms and checks on one screen what was done on another:
 * seats, voices, mute, comments, applications and who is there. Each phone is a person of its own,
 * all of them talk to the same cloud, and rooms are found by their names through roomCalled. A
 * step on one phone is mostly followed by a wait on the other, because the change has to travel
 * through the server first. Some journeys need just one phone, for the small window, the ways into
 * a room and narrow screens.
 */
import type { Browser } from '@playwright/test'
import { MicMode } from '../src/models/room'
import { cloud, expect, test } from './journey'
import {
  front,
  inReach,
  inviteToSeat,
  linkTo,
  newPhone,
  placeOf,
  putOut,
  roomCalled,
  seat,
  signIn,
  tapTwice,
} from './people'

/**
 * Signs up a new person and resolves when seat 1 is drawn, so that the caller can touch the room
 * at once. The phone it returns holds the page and the number, which cloud.tell needs for a cut.
 */
async function enter(browser: Browser, nickname: string, room: string) {
  const phone = await newPhone(browser, { nickname })
  await phone.page.goto(linkTo(`room?id=${room}`))
  await seat(phone.page, 1).waitFor()
  return phone
}

test('two people take a seat, hear each other, and go on after their connections were cut', async ({ browser }) => {
  const room = roomCalled('陪你睡着')
  const [mei, bo] = await Promise.all([enter(browser, '小梅', room), enter(browser, '阿博', room)])
  // The second tap falls on a seat that is just being taken, and must neither free it nor do
  // anything else that moves 小梅 away.
  await tapTwice(mei.page, seat(mei.page, 2))
  // A seat is read by its accessible name: its number, then who sits there, or 点击上麦 when it is
  // free.
  await expect(seat(bo.page, 2)).toHaveAccessibleName(/^2 小梅/)
  await seat(bo.page, 5).click()

  // The browser's own microphone beeps: each light is lit by the voice that arrived.
  const expectVoices = async () => {
    // Both pages have to light both seats, so each phone is checked for its own voice and for the
    // other's.
    for (const { page } of [mei, bo]) {
      await expect(seat(page, 2)).toHaveClass(/is-talking/)
      await expect(seat(page, 5)).toHaveClass(/is-talking/)
    }
  }
  await expectVoices()
  for (const { phone } of [mei, bo]) cloud.tell('cut', phone)
  // Tapped right after the cut, without waiting for the connection: the mute still has to reach
  // the other phone.
  await front(bo.page).getByRole('button', { name: '静音' }).click()
  await expect(seat(mei.page, 5).getByRole('img', { name: '已静音' })).toBeVisible()
  await expect(seat(mei.page, 5)).not.toHaveClass(/is-talking/)
  await front(bo.page).getByRole('button', { name: '打开麦克风' }).click()
  await expectVoices()

  await front(mei.page).getByRole('button', { name: '下麦' }).click()
  await expect(seat(bo.page, 2)).toHaveAccessibleName('2 点击上麦')
})

// Long words on narrow screens. Sitting down adds a sixth button to the footer, so this is when
// the button to write has the least room.
for (const [locale, width] of [
  ['en-US', 320],
  ['ja-JP', 375],
] as const) {
  test(`who sits in a room still reads where to write: ${locale}, ${width} wide`, async ({ browser }) => {
    const context = await browser.newContext({ locale, viewport: { width, height: 667 } })
    const page = await context.newPage()
    await signIn(page)
    await page.goto(linkTo(`room?id=${roomCalled('陪你睡着')}`))
    const buttons = front(page).locator('footer').getByRole('button')
    await expect(buttons).toHaveCount(5)
    await buttons.first().click()
    await expect(buttons).toHaveCount(6) // the microphone
    // Text that needs more room than its box has a scrollWidth above its clientWidth: 120 in a box
    // of 100 is cut, 100 in 100 is not.
    const isCut = (text: HTMLElement) => text.scrollWidth > text.clientWidth
    await expect.poll(() => buttons.nth(1).locator('span').evaluate(isCut)).toBe(false)
  })
}

test('who runs a room turns its comments off, seats people and puts them out', async ({ browser }) => {
  const room = roomCalled('小满的交友房')
  // This number belongs to the account that runs the room, which is why 房间设置 is there for it.
  const { page: owner } = await newPhone(browser, { phone: '13800000001' })
  await owner.goto(linkTo(`room?id=${room}`))
  const { page: bo } = await enter(browser, '阿博', room)

  await front(owner).getByRole('button', { name: '房间设置' }).click()
  await front(owner).getByRole('button', { name: '关闭公屏' }).click()
  await expect(front(bo).getByRole('button', { name: '公屏关闭' })).toBeVisible()
  // An invitation alone seats nobody: 阿博 has to accept with 上麦 before the owner is offered 抱下麦.
  await inviteToSeat(owner, bo, '阿博')
  await front(bo).getByRole('button', { name: '上麦' }).click()
  await expect(front(owner).getByRole('button', { name: '抱下麦' })).toBeVisible()
  await putOut(owner, bo)
  // Put out means out of the room, not only off the seat: 阿博 lands where the tabs are, and the
  // owner sees seat 2 free again.
  await expect(front(bo).getByRole('tab', { name: '首页' })).toBeVisible()
  await expect(seat(owner, 2)).toHaveAccessibleName('2 点击上麦')
})

test('a quick finger that lets one applicant sit down answers nobody else', async ({ browser }) => {
  const room = roomCalled('小满的交友房')
  // In this mode a tap on 上麦 makes an application and takes no seat. It is set before anybody
  // enters, so that all phones open the room with it.
  cloud.change((world) => world.rooms.change(Number(room), { micMode: MicMode.request }))
  const { page: owner } = await newPhone(browser, { phone: '13800000001' })
  await owner.goto(linkTo(`room?id=${room}`))
  // One after the other and not at once, so that 阿博 is sure to have applied first and to be the
  // one whom the first 同意 answers.
  for (const name of ['阿博', '小雪']) {
    const { page } = await enter(browser, name, room)
    await front(page).getByRole('button', { name: '上麦', exact: true }).click()
    await expect(front(page).getByRole('button', { name: '申请中...' })).toBeVisible()
  }
  await expect(front(owner).getByRole('button', { name: /麦位管理/ })).toContainText('2')
  await front(owner)
    .getByRole('button', { name: /麦位管理/ })
    .click()
  const applicants = front(owner).locator('section')
  // Looked up anew at each use: once 阿博 has gone from the list, the first 同意 is the one of 小雪,
  // right under the finger that taps again.
  const agree = front(owner).getByRole('button', { name: '同意' }).first()
  await tapTwice(owner, agree, () => expect(applicants).not.toContainText('阿博'))
  await expect(applicants).toContainText('小雪')
  // Without first(), Playwright insists on a single match, so this also shows that one applicant
  // is left.
  await front(owner).getByRole('button', { name: '同意' }).click()
  await expect(applicants).not.toContainText('小雪')
})

test('what somebody writes stands on the screen of all, below who came in', async ({ browser }) => {
  const room = roomCalled('五子棋擂台')
  const [mei, bo] = await Promise.all([enter(browser, '小雪', room), enter(browser, '阿南', room)])
  await front(bo.page).getByRole('button', { name: '聊一聊...' }).click()
  const field = front(bo.page).getByRole('textbox')
  await field.fill('今晚谁来下一盘？')
  // The others write on, more than the screen holds: the field stays where it is.
  cloud.tell('crowd', room, '2', '8')
  await expect(
    front(bo.page)
      .getByText(/ \d\d$/)
      .first(),
  ).toBeVisible()
  cloud.tell('crowd', room, '2', '0')
  // Asks for the viewport, since an element that has been scrolled off the screen still counts as
  // visible.
  await expect(field).toBeInViewport()
  await front(bo.page).getByRole('button', { name: '发送' }).click()
  // Exactly one, also for the writer: what the page shows at once and what comes back from the
  // server must not stand there twice.
  for (const { page } of [mei, bo]) await expect(front(page).getByText('今晚谁来下一盘？')).toHaveCount(1)
  // 阿南 has a button where he came in and another at his words. The last one is the lower, at the
  // words.
  await front(mei.page).getByRole('button', { name: '阿南' }).last().click()
  await expect(front(mei.page).getByRole('button', { name: '举报' })).toBeVisible()
})

test('a room sounds on in a small window that can be moved, until one comes back or closes it', async ({ browser }) => {
  const { page } = await enter(browser, '小雪', roomCalled('深夜电台'))
  await tapTwice(page, front(page).getByRole('button', { name: '上麦', exact: true }))
  await front(page).getByRole('button', { name: '返回' }).click()
  const small = page.locator('.float-window')
  const { x, y } = await placeOf(small)
  // The window is held 40 px in from its corner. Letting go at 60 would leave its left edge at 20,
  // but it is expected at 14: it slides to the side by itself, hence the poll.
  await page.mouse.move(x + 40, y + 40)
  await page.mouse.down()
  // Eight steps send moves in between, as a finger would, instead of one jump.
  await page.mouse.move(60, y + 140, { steps: 8 })
  await page.mouse.up()
  await expect.poll(async () => (await small.boundingBox())!.x).toBe(14)
  await small.getByRole('button', { name: /深夜电台/ }).click()
  await expect(seat(page, 1)).toBeVisible()
  await expect(small).toBeHidden()
  await expect(front(page).getByRole('button', { name: '下麦' })).toBeVisible() // the second tap was not meant
  await front(page).getByRole('button', { name: '更多' }).click()
  await front(page).getByRole('button', { name: '收起房间' }).click()
  // The window comes back at the side where it was left. While it isn't drawn there is no box, and
  // undefined just lets the poll go on.
  await expect.poll(async () => (await small.boundingBox())?.x).toBe(14)
  await small.getByRole('button', { name: '退出房间' }).click()
  await expect(small).toBeHidden()
})

test('the party tab leads into a room, and to one that is followed again', async ({ page }) => {
  await signIn(page, { nickname: '小鱼' })
  await page.goto('/')
  await page.getByRole('tab', { name: '派对' }).click()
  await front(page).getByRole('button', { name: '活动' }).click()
  await front(page).locator('iframe').waitFor()
  await page.goBack()
  await front(page)
    .getByRole('button', { name: /陪你睡着/ })
    .click()
  await front(page).getByRole('button', { name: '关注' }).click()
  // The room is left for the list before the other tab is opened. Button and tab are both called
  // 关注, and only the role tells them apart.
  await front(page).getByRole('button', { name: '返回' }).click()
  await page.getByRole('tab', { name: '关注' }).click()
  await inReach(front(page).getByRole('button', { name: /陪你睡着/ })).click()
  await expect(seat(page, 1)).toBeVisible()
})

test('the card over the chats leads to where people talk', async ({ page }) => {
  await signIn(page, { nickname: '小雨' })
  await page.goto('/')
  await page.getByRole('tab', { name: '消息' }).click()
  await front(page).getByRole('button', { name: '去看看' }).click()
  // Which room it will be is up to the app, so only what a room shows is checked: a seat and the
  // button for who is there.
  await expect(seat(page, 1)).toBeVisible()
  await expect(front(page).getByRole('button', { name: '在线用户' })).toBeVisible()
})

test('who looks at who is in a room sees them come and go', async ({ browser }) => {
  const room = roomCalled('陪你睡着')
  const { page } = await enter(browser, '小雪', room)
  await front(page).getByRole('button', { name: '在线用户' }).click()
  const members = front(page).locator('section')
  await expect(members).toContainText('小雪')
  // The list stays open while 阿博 comes and goes, so both changes have to reach it without being
  // asked for.
  const bo = await enter(browser, '阿博', room)
  await expect(members).toContainText('阿博')
  await front(bo.page).getByRole('button', { name: '更多' }).click()
  await front(bo.page).getByRole('button', { name: '退出房间' }).click()
  await expect(members).not.toContainText('阿博')
})
