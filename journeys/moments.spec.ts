/*
 * These journeys are about the moments on the square: writing, liking, commenting, unfolding, and
 * blocking their author. People on phones of their own share one cloud, so what one of them posts
 * has to reach the other by a refresh. `newPerson` opens the square, `pullDown` refreshes it, and
 * `cardOf` finds a moment by its words among those that take taps.
 */
import type { Browser, Locator, Page } from '@playwright/test'
import { expect, test } from './journey'
import { choosePictures, front, inReach, linkTo, newPhone, placeOf, untilSaid } from './people'

/** Opens the square as somebody new. */
async function newPerson(browser: Browser, nickname: string) {
  // Each person gets a browser context, so that nobody shares storage or a login with another.
  const { page } = await newPhone(browser, { nickname })
  await page.goto('/')
  await page.getByRole('tab', { name: '广场' }).click()
  return page
}

/** Pulls the list down to refresh it. */
async function pullDown(page: Page) {
  // The mouse goes down 220 pixels in eight steps, since the list has to see a drag and not one
  // jump.
  await page.mouse.move(180, 200)
  await page.mouse.down()
  await page.mouse.move(180, 420, { steps: 8 })
  await page.mouse.up()
}

const cardOf = (page: Page, text: string) => inReach(page.getByRole('article').filter({ hasText: text }))

/**
 * Writes into the field that is in front, whether of a dialog or of a moment's own page.
 */
async function say(page: Page, words: string) {
  await front(page).getByRole('textbox').fill(words)
  await front(page).getByRole('button', { name: '发送' }).click()
}

test('one tells of the day, another likes it and says something, and both find it again', async ({ browser }) => {
  const mei = await newPerson(browser, '小美')
  const bo = await newPerson(browser, '阿波')
  const text = '江边的风'

  // The list is scrolled far down first. The new moment must still come into view at its top,
  // without a scroll by the test.
  await mei.getByRole('article').first().hover()
  await mei.mouse.wheel(0, 3000)
  await mei.getByRole('button', { name: '发布动态' }).click()
  await front(mei).getByRole('textbox').fill(text)
  // Any picture will do, and a screenshot of the other phone saves having a file for it.
  await choosePictures(mei, front(mei).getByRole('button', { name: '添加' }), await bo.screenshot())
  await front(mei).getByRole('button', { name: '发布', exact: true }).click()
  await expect(cardOf(mei, text)).toBeInViewport()
  await expect(mei.getByRole('article').first()).toContainText(text)
  await expect(cardOf(mei, text).getByRole('button', { name: '嗨' })).toHaveCount(0) // to oneself

  // The list does not change by itself under somebody who reads it; only the pull brings the new
  // moment.
  await expect(cardOf(bo, text)).toBeHidden()
  await pullDown(bo)
  const card = cardOf(bo, text)
  await expect(card.getByRole('button', { name: '查看图片' }).locator('img')).toBeVisible()
  await expect(card.getByRole('button', { name: '嗨' })).toBeVisible()
  // Residents may have been there first.
  await card.getByRole('button', { name: /^赞 / }).click()
  // The count may be higher than 1 because of the residents. What matters is that the button now
  // offers to take the like back.
  await expect(card.getByRole('button', { name: /^取消赞 [1-9]/ })).toBeVisible()
  await card.getByRole('button', { name: /^评论 / }).click()
  await expect(bo.getByRole('dialog', { name: '说点什么...' })).toBeVisible()
  await say(bo, '替我跟风说声好')
  await expect(card.getByRole('button', { name: /^评论 [1-9]/ })).toBeVisible()

  // The number on this button tells the author that something has happened, without a refresh.
  await expect(mei.getByRole('button', { name: '互动消息' })).toHaveText(/[1-9]/)
  await cardOf(mei, text).getByText(text).click()
  // Exactly one: a comment that came both as news and with the page would be counted twice.
  await expect(front(mei).getByText('替我跟风说声好')).toHaveCount(1)
  await front(mei).getByText('替我跟风说声好').click()
  await say(mei, '它说你也好')
  await expect(front(mei).getByText('它说你也好')).toHaveCount(1)

  // After a reload nothing is left but what the server has kept, and both have to find both
  // comments there, once each.
  for (const page of [mei, bo]) {
    await page.reload()
    await page.getByRole('tab', { name: '广场' }).click()
    await expect(cardOf(page, text)).toHaveCount(1)
    await expect(cardOf(page, text).getByRole('button', { name: /^评论 [2-9]/ })).toBeVisible()
    await cardOf(page, text).getByText(text).click()
    await expect(front(page).getByText('替我跟风说声好')).toHaveCount(1)
    await expect(front(page).getByText('它说你也好')).toHaveCount(1)
  }
})

test('a long moment is seen whole while it is written, outlives a reload, unfolds until one refreshes, and opens by no drag', async ({
  browser,
}) => {
  const page = await newPerson(browser, '小美')
  // The list has to be filled before the next line, which would also hold for an empty one.
  await expect(cardOf(page, '给第一次来派对房的朋友')).toBeVisible()
  await expect(page.getByRole('button', { name: '展开' })).toBeHidden()
  await page.getByRole('button', { name: '发布动态' }).click()
  const field = front(page).getByRole('textbox')
  // Fourteen lines, each with its number. The words with 第1颗 fit only the first, as 第10颗 has
  // another digit before the 颗.
  await field.fill(Array.from({ length: 14 }, (_, line) => `今晚的第${line + 1}颗星`).join('\n'))
  // The difference is what the field hides and would have to scroll. At 0 it has grown with the
  // text.
  await expect.poll(() => field.evaluate((box) => box.scrollHeight - box.clientHeight)).toBe(0)
  // The page asks before it is left with an unsent text. The reload runs from a timer so that
  // `evaluate` can return before the question holds up the page.
  const question = page.waitForEvent('dialog')
  await page.evaluate(() => void setTimeout(() => location.reload()))
  // Dismissing means staying, so the text has to be there still.
  await (await question).dismiss()
  await expect(field).toHaveValue(/今晚的第14颗星/)
  await front(page).getByRole('button', { name: '发布', exact: true }).click()
  const unfold = cardOf(page, '今晚的第1颗星').getByRole('button', { name: '展开' })
  await unfold.click()
  await expect(unfold).toBeHidden()
  // Refreshing folds the text again, and `unfold`, looked up anew, finds its button once more.
  await pullDown(page)
  await expect(unfold).toBeVisible()
  const { x, y } = await placeOf(cardOf(page, '今晚的第1颗星').getByText('今晚的第1颗星'))
  // A press, 58 pixels to the side and a release, all on the text. That is how one selects words,
  // and it must not open the moment as a click would.
  await page.mouse.move(x + 2, y + 8)
  await page.mouse.down()
  await page.mouse.move(x + 60, y + 8, { steps: 4 })
  await page.mouse.up()
  await expect(front(page)).toHaveAttribute('data-name', /^\/main/)
  // Each page that opens has its texts folded.
  for (const _ of 'ab') {
    await cardOf(page, '今晚的第1颗星').locator('header button').first().click()
    // The path is needed because the square has a button with the same words, and stays in front
    // until the other page has opened.
    const there = front(page, '/personal').getByRole('button', { name: '展开' })
    await there.click()
    await expect(there).toBeHidden()
    await page.goBack()
  }
})

test('whoever blocks somebody on a moment of theirs stands where they came from, without them', async ({ browser }) => {
  const page = await newPerson(browser, '小美')
  // The name is kept for the end, when no card may carry it any more.
  const name = await page.getByRole('article').first().locator('header button').first().innerText()
  await page
    .getByRole('article')
    .first()
    .click({ position: { x: 120, y: 60 } })
  // Takes the button that leads to the menu, as it differs from page to page. Wherever it starts,
  // it has to end on the main page.
  const block = async (more: Locator) => {
    await more.click()
    await front(page).getByRole('button', { name: '拉入黑名单' }).click()
    await Promise.all([untilSaid(page, '拉黑成功'), front(page).getByRole('button', { name: '确认拉黑' }).click()])
    await expect(front(page)).toHaveAttribute('data-name', /^\/main/)
  }
  await block(front(page).getByRole('button', { name: '更多' }))
  await expect(page.getByRole('article').first()).toBeVisible()
  // The line before has made sure that the list holds cards, so finding none by this name means
  // something.
  await expect(page.getByRole('article').filter({ hasText: name })).toHaveCount(0)

  // Among the days on the own page of somebody else as well.
  await page.goto(linkTo(`personal?id=${name === '小满' ? 10002 : 10001}`))
  // Here the page of a person was opened by a link, and with the block it has to go as well.
  await block(front(page).getByRole('article').first().getByRole('button', { name: '更多' }))
})
