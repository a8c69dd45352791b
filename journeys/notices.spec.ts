/*
 * These journeys follow a resident through the messages: thanks for a like, a greeting to a
 * newcomer, a question to the customer service. The second holds back one answer of the server, to
 * see whether the list of newcomers moves when it comes late.
 */
import { NewcomerHiModel } from '../src/models/newcomers'
import { cloud, expect, test } from './journey'
import { front, linkTo, newPhone, openByLink, placeOf, tapTwice } from './people'

test('who has lived here for a while thanks for a like, welcomes a newcomer with one tap, and gets help', async ({
  browser,
}) => {
  const { page } = await newPhone(browser, { phone: '13800000005' })
  const open = (name: string) => page.goto(linkTo(name))

  await open('interactMessage')
  // Two quick taps must send one message. Were there two, the check for the visible text would
  // fail, as it accepts only a single match.
  await tapTwice(page, front(page).getByRole('button', { name: '感谢' }).first())
  await front(page).getByRole('button', { name: '消息' }).click()
  await expect(front(page).getByText('谢谢你的赞')).toBeVisible()

  const { page: newcomer } = await newPhone(browser)
  await newcomer.goto('/')
  await open('newcomerList')
  await front(page).getByRole('button', { name: '打招呼', exact: true }).click()
  await expect(front(page).getByText('已打招呼')).toBeVisible()
  // The 1 in the tab's name is the unread greeting.
  await newcomer.getByRole('tab', { name: /1.*消息/ }).click()
  await front(newcomer).getByText('阿澈').click()
  await expect(front(newcomer).getByRole('button', { name: /播放语音/ })).toBeVisible()

  await open('customerService')
  await front(page).getByRole('textbox').fill('我的声音名片不见了')
  await front(page).getByRole('button', { name: '发送' }).click()
  await expect(front(page).locator('.peer-bubble')).toHaveCount(1)
})

test('newcomers stay under the finger when it turns out that one has no greeting for them', async ({ browser }) => {
  const { page, id } = await newPhone(browser, { stored: { newcomer_sayhi_alert_shown: true } })
  // Puts an empty greeting in place of the stored one, before the app starts and asks for it.
  cloud.change((world) => world.hellos.put(id, NewcomerHiModel.of({}).toJson()))
  await page.goto('/')
  // Another person has to be there, or the list would have nobody to greet.
  await (await newPhone(browser)).page.goto('/')
  let answer = () => {}
  // Calling `answer` settles the promise, and with it lets the held request go on.
  const held = new Promise<void>((go) => (answer = go))
  await page.route('**/hello/conf/info*', async (route) => {
    await held
    await route.continue()
  })
  await openByLink(page, 'newcomerList')
  const greet = front(page, '/newcomerList').getByRole('button', { name: '打招呼', exact: true })
  const before = await placeOf(greet)
  answer()
  await front(page).getByRole('button', { name: '去设置' }).waitFor()
  // The hint has appeared by now. The button must lie exactly where it was, or a finger on its way
  // would hit something else.
  expect(await placeOf(greet)).toEqual(before)
})
