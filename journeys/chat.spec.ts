import { type Browser, expect, type Page, test } from '@playwright/test'
import { front, linkTo, signUp, tellCloud } from './people'

/** Somebody new with a phone of their own, and the number by which others open their page. */
async function join(browser: Browser, nickname: string) {
  const page = await (await browser.newContext()).newPage()
  const phone = await signUp(page, nickname)
  const id = tellCloud('people').match(new RegExp(`^ *(\\d+).*${phone}`, 'm'))![1]
  return { page, id }
}

async function write(page: Page, ...texts: string[]) {
  for (const text of texts) {
    await front(page).getByRole('textbox', { name: '想和Ta说点什么？' }).fill(text)
    await front(page).getByRole('button', { name: '发送', exact: true }).click()
  }
}

const bubbles = (page: Page) => front(page).locator('.own-bubble, .peer-bubble')

test('two people write to each other, and both find it again: once, and in order', async ({ browser }) => {
  const [mei, bo] = await Promise.all([join(browser, '小梅'), join(browser, '阿博')])
  await mei.page.goto(linkTo(`personal?id=${bo.id}`))
  await front(mei.page).getByRole('button', { name: '聊一聊' }).click()
  await write(mei.page, '在吗', '今晚一起打桌球吧')

  await bo.page.goto(linkTo(`chatDetails?id=${mei.id}`))
  await expect(bubbles(bo.page)).toHaveText(['在吗', '今晚一起打桌球吧'])
  await write(bo.page, '好呀')
  const all = ['在吗', '今晚一起打桌球吧', '好呀']
  await expect(bubbles(mei.page)).toHaveText(all)
  await expect(front(mei.page).getByRole('img', { name: '已读' })).toHaveCount(2)

  await mei.page.goto(linkTo(`chatDetails?id=${bo.id}`))
  await bo.page.reload()
  for (const { page } of [mei, bo]) await expect(bubbles(page)).toHaveText(all)
})
