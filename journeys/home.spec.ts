import { expect, type Page, test } from '@playwright/test'
import { front, signUp } from './people'

/** The sky follows a finger, and its balloons never stand still. */
async function catchBalloon(page: Page) {
  const { x, y, width, height } = (await page.getByRole('button', { name: '热气球' }).first().boundingBox())!
  await page.touchscreen.tap(x + width / 2, y + height / 2)
}

/** A new person is shown that balloons can be caught. A tap beside them only ends the hint. */
const endHint = (page: Page) =>
  page
    .getByText('点一个热气球，看看谁给你写了信')
    .locator('../..')
    .click({ position: { x: 20, y: 600 } })

// One after the other: who catches the letter of somebody new is asked to be kind, over that letter.
test.describe.configure({ mode: 'default' })

test('a letter that is pushed up goes back into the sky, and a short push leaves it there', async ({ page }) => {
  await signUp(page)
  await page.getByText('点一个热气球，看看谁给你写了信').click()
  const letter = front(page).getByRole('article')
  await expect(letter.getByRole('button', { name: '立即回复' })).toBeEnabled()
  const push = async (pixels: number) => {
    const { x, y } = (await letter.boundingBox())!
    await page.mouse.move(x + 150, y + 10)
    await page.mouse.down()
    await page.mouse.move(x + 150, y + 10 - pixels, { steps: 5 })
    await page.mouse.up()
  }
  await push(40)
  await expect(letter).toBeVisible()
  await push(60)
  await expect(front(page)).toHaveAttribute('data-name', /^\/main/)
})

test('one lets a balloon fly, another catches it and answers, and it is counted at once', async ({ browser }) => {
  const newPerson = async (nickname: string) => {
    const page = await (await browser.newContext()).newPage()
    await signUp(page, nickname)
    await endHint(page)
    return page
  }
  const mei = await newPerson('小美')
  const bo = await newPerson('阿波')
  const words = `今晚的月亮归你 ${Date.now()}`

  await mei.getByRole('button', { name: '写一封信' }).click()
  // Advice that there is time to read.
  await front(mei).getByRole('button', { name: '我想收到更多回复', exact: true }).click()
  await front(mei).getByRole('button', { name: '好哒，去升热气球～', exact: true }).click()
  await front(mei).getByRole('textbox').fill(words)
  await front(mei).getByRole('button', { name: '升起热气球' }).click()
  await expect(mei.getByRole('status')).toHaveText('热气球已升空～')

  await catchBalloon(bo)
  await expect(bo.getByRole('article')).toContainText(words)
  // Somebody new wrote it.
  await front(bo).getByRole('button', { name: '好哒，我会多多关照' }).click()
  await front(bo).getByRole('button', { name: '立即回复' }).click()
  await front(bo).getByRole('textbox').fill('收到了，谢谢')
  await front(bo).getByRole('button', { name: '确认回复' }).click()
  await expect(front(bo)).toHaveAttribute('data-name', /^\/main/)

  await expect(mei.getByText(/今日已有\s*[1-9]/)).toBeVisible()
  await mei.getByRole('tab', { name: '消息' }).click()
  await expect(mei.getByText('收到了，谢谢')).toBeVisible()
})

test('fate brings three people, and a greeting leads into a chat; a number leads to its owner', async ({ page }) => {
  await signUp(page)
  await endHint(page)
  await page.getByRole('button', { name: '缘分速配' }).click()
  const greetings = front(page).getByRole('button', { name: '打招呼' })
  await expect(greetings).toHaveCount(3)
  await greetings.first().click()
  await expect(front(page)).toHaveAttribute('data-name', /^\/chatDetails/)
  await front(page).getByRole('button', { name: '返回' }).click()
  await front(page).getByRole('button', { name: '关闭' }).click()

  await page.getByRole('tab', { name: '消息' }).click()
  await page.getByRole('button', { name: '搜索' }).click()
  await front(page).getByRole('textbox').fill('80010002')
  await front(page).getByRole('textbox').press('Enter')
  await front(page).getByText('ID 80010002').click()
  await expect(front(page).getByText('阿澈')).toBeVisible()
  await front(page).getByRole('button', { name: '返回' }).click()
  await expect(page.getByRole('tab', { name: '消息' })).toBeVisible()
})
