/*
 * Lets two phones chat and checks what each side sees: order, read marks, drafts, photos, voice,
 * taking back and deleting. Mostly one side acts and the other side's page is awaited, which shows
 * that the words have gone through the server. The helper that holds a finger leaves it down, so
 * the caller decides where and when it is lifted. The last tests turn to long chats, wrong clocks
 * and very long messages.
 */
import type { Locator, Page } from '@playwright/test'
import { cloud, expect, test } from './journey'
import { choosePictures, front, linkTo, newPhone, placeOf, signIn, untilSeen } from './people'

/**
 * Sends the texts one after another, without waiting until they have arrived.
 */
async function write(page: Page, ...texts: string[]) {
  for (const text of texts) {
    await front(page).getByRole('textbox', { name: '想和Ta说点什么？' }).fill(text)
    await front(page).getByRole('button', { name: '发送', exact: true }).click()
  }
}

/**
 * Both sides' bubbles in the order of the page, so comparing them with a list also finds doubles
 * and wrong order.
 */
const bubbles = (page: Page) => front(page).locator('.own-bubble, .peer-bubble')

test('two people write to each other, and both find it again: once, and in order', async ({ browser }) => {
  const [mei, bo] = await Promise.all([
    newPhone(browser, { nickname: '小梅' }),
    newPhone(browser, { nickname: '阿博' }),
  ])
  await mei.page.goto(linkTo(`personal?id=${bo.id}`))
  await front(mei.page).getByRole('button', { name: '聊一聊' }).click()
  await write(mei.page, '在吗', '今晚一起打桌球吧')

  await bo.page.goto(linkTo(`chatDetails?id=${mei.id}`))
  await expect(bubbles(bo.page)).toHaveText(['在吗', '今晚一起打桌球吧'])
  await write(bo.page, '好呀')
  const all = ['在吗', '今晚一起打桌球吧', '好呀']
  await expect(bubbles(mei.page)).toHaveText(all)
  // Two marks for her two messages; 好呀 is his and gets none on her side.
  await expect(front(mei.page).getByRole('img', { name: '已读', exact: true })).toHaveCount(2)

  // Both pages start afresh, so what they held in memory is gone and the chat has to be put
  // together again without doubles.
  await mei.page.goto(linkTo(`chatDetails?id=${bo.id}`))
  await bo.page.reload()
  for (const { page } of [mei, bo]) await expect(bubbles(page)).toHaveText(all)
})

test('on the message tab new words stand on top, until their chat is slid aside and deleted', async ({ browser }) => {
  const [mei, bo] = await Promise.all([
    newPhone(browser, { nickname: '小雨' }),
    newPhone(browser, { nickname: '阿南' }),
  ])
  await mei.page.goto('/')
  await mei.page.getByRole('tab', { name: '消息' }).click()
  await expect(front(mei.page).getByText('暂无消息')).toBeVisible()

  await bo.page.goto(linkTo(`chatDetails?id=${mei.id}`))
  await write(bo.page, '明天见')
  // Typed but not sent: these words have to wait in the box until the chat is opened again.
  await front(bo.page).getByRole('textbox').fill('带上')
  await front(bo.page).getByRole('button', { name: '返回' }).click()
  await bo.page.getByRole('tab', { name: '消息' }).click()
  await front(bo.page).getByText('小雨').click()
  await expect(front(bo.page).getByRole('textbox')).toHaveValue('带上')
  // One unread message, 明天见; the draft has not reached her.
  await expect(mei.page.getByRole('tab', { name: /1.*消息/ })).toBeVisible()
  const row = front(mei.page).getByText('明天见')
  const { x, y } = await placeOf(row)
  // Goes 200 pixels to the left in several steps, as a finger would, to uncover the button behind
  // the row.
  await mei.page.mouse.move(x + 200, y)
  await mei.page.mouse.down()
  await mei.page.mouse.move(x, y, { steps: 5 })
  await mei.page.mouse.up()
  await front(mei.page).getByRole('button', { name: '删除' }).click()
  // `front` is looked up anew, so this second button belongs to whatever has come to the front to
  // ask for consent.
  await front(mei.page).getByRole('button', { name: '删除' }).click()
  await expect(front(mei.page).getByText('暂无消息')).toBeVisible()
})

/** Holds a finger on something. */
async function hold(page: Page, place: Locator) {
  // The button stays pressed when this returns. Whoever calls it has to lift it, after moving
  // elsewhere if the hold should come to nothing.
  const { x, y, width, height } = await placeOf(place)
  await page.mouse.move(x + width / 2, y + height / 2)
  await page.mouse.down()
  await page.waitForTimeout(700)
}

test('people show each other photos and tell each other something, unless the finger slides away', async ({
  browser,
}) => {
  const [mei, bo] = await Promise.all([
    newPhone(browser, { nickname: '小荷' }),
    newPhone(browser, { nickname: '阿远' }),
  ])
  cloud.tell('closer', mei.id, bo.id, 20)
  await mei.page.goto(linkTo(`chatDetails?id=${bo.id}`))
  await bo.page.goto(linkTo(`chatDetails?id=${mei.id}`))
  const [hers, his] = [front(mei.page), front(bo.page)]
  const picture = await bo.page.screenshot()
  for (const nth of [1, 2]) {
    await hers.getByRole('button', { name: '更多功能' }).click()
    await choosePictures(mei.page, hers.getByRole('button', { name: '照片' }), picture)
    // Waits until this photo is there before the next is sent, so that the count tells of each
    // one.
    await expect(his.getByRole('button', { name: '查看图片' })).toHaveCount(nth)
  }
  await his.getByRole('button', { name: '查看图片' }).first().click()
  // Both photos can be seen from the one that was tapped. Images inside buttons are controls and
  // are not counted.
  await expect(front(bo.page, '/imagesPreview').locator('img:not(button img)')).toHaveCount(2)
  await bo.page.goBack()

  await hers.getByRole('button', { name: '语音' }).click()
  // A busy machine opens its microphone late.
  const talk = async () => {
    await hold(mei.page, hers.getByRole('button', { name: '按住说话' }))
    // Once a second is shown the recording has truly begun, so lifting the finger now has
    // something to send.
    await expect(hers.getByText(/^[1-9]″$/)).toBeVisible()
    await hers.getByRole('button', { name: '松开发送' }).tap() // by another finger, which ends nothing
  }
  await talk()
  // Away from the button the finger cancels, and the words on it must say so before it is lifted.
  await mei.page.mouse.move(200, 300)
  await expect(hers.getByText('松手取消')).toBeVisible()
  await mei.page.mouse.up()
  await talk()
  await mei.page.mouse.up()
  const voice = his.getByRole('button', { name: /^播放语音 [1-9]″/ })
  // The cancelled recording was made first, so if it had been sent there would be two by now.
  await expect(voice).toHaveCount(1)
  // A short recording is soon over, so the watch for the stop button starts before the tap.
  await Promise.all([untilSeen(bo.page, '[aria-label^="停止"]'), voice.click()])
})

test('what one wrote is copied, taken back and written anew', async ({ browser }) => {
  const [mei, bo] = await Promise.all([
    newPhone(browser, { nickname: '小柯' }),
    newPhone(browser, { nickname: '阿明' }),
  ])
  await mei.page.goto(linkTo(`chatDetails?id=${bo.id}`))
  await bo.page.goto(linkTo(`chatDetails?id=${mei.id}`))
  await write(mei.page, '明天七典见')
  await expect(front(mei.page).getByRole('img', { name: /^(已送达|已读)$/ })).toBeVisible() // first words become a greeting
  await hold(mei.page, front(mei.page).getByText('明天七典见'))
  await mei.page.mouse.up()
  await front(mei.page).getByRole('button', { name: '撤回' }).click()
  await expect(front(bo.page).getByText('对方撤回了一条消息')).toBeVisible()
  await front(mei.page).getByRole('button', { name: '重新编辑' }).click()
  // The old words come back into the box with their slip, 七典, and are then sent again as 七点.
  await expect(front(mei.page).getByRole('textbox')).toHaveValue('明天七典见')
  await write(mei.page, '明天七点见')

  const line = front(bo.page).getByText('明天七点见')
  await hold(bo.page, line)
  await bo.page.mouse.up()
  await front(bo.page).getByRole('button', { name: '删除' }).click()
  await front(bo.page).getByRole('button', { name: '删除' }).click()
  await expect(line).toBeHidden()
  // Deleting clears the line for him alone, unlike taking back, which reaches both.
  await expect(front(mei.page).getByText('明天七点见')).toBeVisible()
})

test('one reads back to the first words of a long chat, and what comes meanwhile moves nothing', async ({
  browser,
}) => {
  const [mei, bo] = await Promise.all([
    newPhone(browser, { nickname: '小舟' }),
    newPhone(browser, { nickname: '阿成' }),
  ])
  cloud.tell('long-chat', mei.id, bo.id, 60)
  await mei.page.goto(linkTo(`chatDetails?id=${bo.id}`))
  // The space after the number keeps 1 from matching 10 to 19.
  const line = (number: number) => front(mei.page).getByText(new RegExp(`^${number} `))
  await expect(line(60)).toBeInViewport()
  await mei.page.mouse.move(180, 400)
  await expect(async () => {
    await mei.page.mouse.wheel(0, -600)
    await expect(line(1)).toBeInViewport({ timeout: 200 })
    // It moves on for a moment.
    expect(
      await front(mei.page)
        .locator('.growing-list')
        .evaluate((list) => list.scrollTop),
    ).toBe(0)
  }).toPass()
  const { y } = (await line(1).boundingBox())!
  await bo.page.goto(linkTo(`chatDetails?id=${mei.id}`))
  await write(bo.page, '还在吗')
  // The read mark shows that the new message has reached her page. Measured sooner, the line would
  // be in its place just because nothing had come yet.
  await expect(front(bo.page).getByRole('img', { name: '已读', exact: true }).last()).toBeVisible()
  // With no decimals asked for, a shift of half a pixel or more fails.
  expect((await line(1).boundingBox())!.y).toBeCloseTo(y, 0)
  await front(mei.page).getByRole('button', { name: '新消息' }).click()
  await expect(front(mei.page).getByText('还在吗')).toBeInViewport()
})

test('whatever a phone’s clock says, new words are new, and can be taken back', async ({ browser }) => {
  const [fast, slow] = await Promise.all([
    newPhone(browser, { nickname: '小快' }),
    newPhone(browser, { nickname: '阿慢' }),
  ])
  const AN_HOUR = 3_600_000
  // The clocks are set before the app loads, so it sees the wrong time from its start. They lie
  // two hours apart.
  await fast.page.clock.install({ time: Date.now() + AN_HOUR })
  await slow.page.clock.install({ time: Date.now() - AN_HOUR })
  cloud.tell('closer', fast.id, slow.id, 20)
  await fast.page.goto(linkTo(`chatDetails?id=${slow.id}`))
  await slow.page.goto(linkTo(`chatDetails?id=${fast.id}`))
  await write(fast.page, '几点了')
  await expect(front(slow.page).getByText('几点了')).toBeVisible()
  await write(slow.page, '不知道')
  for (const { page } of [fast, slow]) {
    // By the phones' own clocks the answer was written two hours before the question, yet it has
    // to stand below it.
    await expect(bubbles(page)).toHaveText(['几点了', '不知道'])
    // The list of one also demands that a single time is shown: a second would mean that the app
    // saw a gap between the two messages.
    await expect(front(page).getByText(/^刚刚$|前/)).toHaveText([/^(刚刚|\d分钟前)$/]) // a busy machine takes minutes
  }
  await hold(fast.page, front(fast.page).getByText('几点了'))
  await fast.page.mouse.up()
  // Its age by this phone's clock could be an hour off, and the offer to take it back must not
  // depend on that.
  await front(fast.page).getByRole('button', { name: '撤回' }).click()
  await expect(front(slow.page).getByText('对方撤回了一条消息')).toBeVisible()
})

test('a message is as high as its words, and a long one only once somebody wants to read on', async ({ page }) => {
  const me = await signIn(page)
  // 3000 line breaks between two characters would make a bubble of 3001 lines if they were drawn
  // as they are.
  cloud.tell('message', 10014, me.id, 'text', `早${'\n'.repeat(3000)}晚`)
  await page.goto(linkTo('chatDetails?id=10014'))
  const height = async (words: string) => (await bubbles(page).filter({ hasText: words }).boundingBox())!.height
  await bubbles(page).filter({ hasText: '早' }).waitFor()
  expect(await height('早')).toBeLessThan(100)

  // These lines all hold words, so they cannot be drawn together; the bubble is cut off and offers
  // a button instead.
  cloud.tell('message', 10014, me.id, 'text', Array.from({ length: 200 }, (_, at) => `第${at}行`).join('\n'))
  const unfold = bubbles(page).getByRole('button', { name: '展开' })
  await unfold.waitFor()
  expect(await height('第0行')).toBeLessThan(812)
  await unfold.click()
  // 200 lines at more than 15 pixels each come to over 3000, so this height shows that the whole
  // text is open.
  await expect.poll(() => height('第0行')).toBeGreaterThan(3000)
})
