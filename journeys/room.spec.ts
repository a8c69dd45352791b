import { type Browser, expect, type Page, test } from '@playwright/test'
import { front, linkTo, signUp, tellCloud } from './people'

/** A room that is open to all, by its title. */
const roomCalled = (title: string) => tellCloud('rooms').match(new RegExp(`^ *(\\d+).*${title}`, 'm'))![1]!

async function enter(browser: Browser, nickname: string, room: string): Promise<Page> {
  const page = await (await browser.newContext()).newPage()
  await signUp(page, nickname)
  await page.goto(linkTo(`room?id=${room}`))
  await expect(front(page).getByText('陪你睡着')).toBeVisible()
  return page
}

const seat = (page: Page, number: number) => front(page).getByRole('button', { name: new RegExp(`^${number} `) })

test('two people take a seat, hear each other, and see who talks', async ({ browser }) => {
  const room = roomCalled('陪你睡着')
  const [mei, bo] = await Promise.all([enter(browser, '小梅', room), enter(browser, '阿博', room)])
  await seat(mei, 2).click()
  await expect(seat(bo, 2)).toHaveAccessibleName('2 小梅')
  await seat(bo, 5).click()

  // The browser's own microphone beeps: each light is lit by the voice that arrived.
  for (const page of [mei, bo]) {
    await expect(seat(page, 2)).toHaveClass(/is-talking/)
    await expect(seat(page, 5)).toHaveClass(/is-talking/)
  }
  await front(mei).getByRole('button', { name: '下麦' }).click()
  await expect(seat(bo, 2)).toHaveAccessibleName('2 点击上麦')
  await mei.close()
})
