/*
 * Plays a long session of two accounts on one device and then reads in cloud.reports what the app
 * has told about it. The first account registers, visits a room, gives a gift and chats; after a
 * restart it signs out and the second signs in. Moments noted on the way cut the events into
 * stretches, and each stretch may only hold events under the account that was signed in then. A
 * second journey checks the same for a crash before any sign-in.
 */
import { cloud, expect, test } from './journey'
import { catchBalloon, front, openByLink, openLogin, roomCalled, typeNumberAndCode } from './people'

/**
 * The first number is new and goes through registration, the second belongs to an account that
 * exists: hence _appReg for one and _appLogin for the other at the end.
 */
const [FIRST, SECOND] = ['15012345678', '13800000005']
const TIME = /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/

test('whatever is reported belongs to who did it', async ({ page }) => {
  await openLogin(page)
  await typeNumberAndCode(page, FIRST)
  await front(page).getByRole('radio', { name: '男生' }).click()
  await front(page).getByRole('textbox', { name: '你叫什么呀' }).fill('阿星')
  await front(page).getByRole('button', { name: '下一步' }).click()
  for (const name of ['我知道了', '关闭', '关闭']) await front(page).getByRole('button', { name }).click()
  cloud.tell('set', FIRST, 'diamonds', '100')

  await catchBalloon(page)
  await page.goBack()
  await openByLink(page, `room?id=${roomCalled('深夜电台')}`)
  await front(page, '/room').getByRole('button', { name: '聊一聊...' }).click()
  await front(page).getByRole('textbox').fill('晚上好')
  await front(page).getByRole('button', { name: '发送' }).click()
  await expect(front(page).getByText('晚上好')).toBeVisible()
  // The link opens the gifts along with the chat: 热咖啡 is clicked with no step between. Going back
  // closes them and leaves the chat in front.
  await openByLink(page, 'chatDetails?id=10002&operation=2')
  await page.getByRole('button', { name: '热咖啡' }).click()
  await page.getByRole('button', { name: '赠送' }).click()
  await page.goBack()
  await front(page, '/chatDetails').getByRole('textbox').fill('你好')
  await front(page).getByRole('button', { name: '发送', exact: true }).click()
  await expect(front(page).getByText('你好')).toBeVisible()
  // Only who has stayed in a room for a while has entered it: a quick machine would be gone before.
  await expect.poll(() => cloud.reports.events.map(({ name }) => name)).toContain('enter_voice_chat_room')

  const restarted = Date.now()
  await page.goto('/')
  await front(page).getByRole('button', { name: '关闭' }).click()
  await front(page, '/main').getByRole('tab', { name: '我的' }).click()
  await page.getByRole('button', { name: '更多', exact: true }).click()
  await page.getByText('其他设置').click()
  await page.getByText('退出登录').click()
  // Noted before the confirming click, so an event that the signing out itself sends under the
  // first account would be found below.
  const signedOut = Date.now()
  await page.getByRole('dialog').getByText('确认').click()
  await page.getByText('其他号码登录').click()
  await typeNumberAndCode(page, SECOND)

  // Events carry account_id as text, while the cloud gives the id in another form, hence String.
  const [first, second] = [FIRST, SECOND].map((phone) => String(cloud.signIn({ phone }).id))
  // One array is held through the poll and all checks after it: reports that come in late are seen
  // because they are added to this same array.
  const { events } = cloud.reports
  // Several events belong to an account; the one with a birth_day is the one that describes the
  // person.
  const known = (id?: string) => events.find(({ account_id, properties }) => account_id === id && properties.birth_day)
  await expect.poll(() => known(second)?.properties).toMatchObject({ name: '阿澈' })

  // Both ends are left out. With register_start at 5000, a stretch from 5000 begins after it and
  // one from 4999 includes it, which is why the first account is asked for from registered - 1.
  const names = (from: number, to: number, id?: string) =>
    events.filter((one) => one.time > from && one.time < to && one.account_id === id).map(({ name }) => name)
  const registered = events.find(({ name }) => name === 'register_start')!.time
  // An empty account_id means nobody is signed in. From the registration until the sign-out no
  // such event may occur.
  expect(names(registered, signedOut, '')).toEqual([])
  expect(names(registered - 1, restarted, first)).toEqual(
    expect.arrayContaining(['register_start', 'enter_voice_chat_room', 'voice_chat_room_comment', 'private_chat_page']),
  )
  expect(names(restarted, signedOut, first)).toContain('app_start')
  expect(names(signedOut, Date.now(), first)).toEqual([])

  const op = expect.any(Number)
  const looks = { name: '阿星', gender: '男', birth_day: '1995-01-01 00:00:00', location_op: op, notice_op: op }
  expect(known(first)?.properties).toMatchObject({ ...looks, voice_op: op })
  const set = events.filter(({ type }) => type === 'user_set')
  expect(set.find(({ properties }) => properties.last_login_time)?.properties.last_login_time).toMatch(TIME)
  const comment = events.find(({ name }) => name === 'voice_chat_room_comment')
  expect(comment?.properties).toMatchObject({ private_room_id: expect.any(Number) })
  const attributed = events.filter(({ type }) => type === 'attribution')
  // The whole list in its order: one registration, one first chat and one login, with nothing
  // reported twice although the app was restarted between.
  expect(attributed.map(({ properties }) => [properties._eventType, properties.attribution_account])).toEqual([
    ['_appReg', first],
    ['appChat', first],
    ['_appLogin', second],
  ])
  // The account changes, the device doesn't: all events share one distinct_id.
  expect(new Set(events.map(({ distinct_id }) => distinct_id)).size, 'one device').toBe(1)
})

test('a crash names the version and the device, also before anybody has signed in', async ({ browser }) => {
  // The version that the crash must name stands in here as 17_4 and is expected as 17.4.
  const userAgent = 'Mozilla/5.0 (iPhone; CPU iPhone OS 17_4 like Mac OS X) AppleWebKit/605.1.15 Version/17.4 Mobile'
  const page = await (await browser.newContext({ userAgent })).newPage()
  await openLogin(page)
  // The timer lets evaluate return first. The rejection then happens in the page with nobody to
  // handle it, instead of failing the evaluate call.
  await page.evaluate(() => void setTimeout(() => Promise.reject(new Error('broken'))))
  const device = { appVersion: '1.0.0', osVersion: '17.4', model: expect.any(String) }
  await expect.poll(() => cloud.reports.crashes[0]).toMatchObject({ error: expect.stringContaining('broken'), device })
  await expect.poll(() => cloud.reports.events[0]?.properties).toMatchObject({ os: 'ios' })
})
