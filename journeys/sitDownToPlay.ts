import type { Browser, Page } from '@playwright/test'
import { expect } from './journey'
import { front, linkTo, newPhone, roomCalled, seat } from './people'

/** The page of the game in an open room. */
export const gameOf = (page: Page) => page.frameLocator('.game-view iframe')

/** Opens two phones in the room of the first person, and lets both sit down for a game. */
export async function sitDownToPlay(browser: Browser, game: string) {
  const { page: owner } = await newPhone(browser, { nickname: '小棋', isRealNameKnown: true })
  const { page: guest } = await newPhone(browser, { nickname: '阿博' })
  await owner.goto('/')
  await owner.getByRole('tab', { name: '派对' }).click()
  await front(owner).getByRole('button', { name: '我的房间' }).click()
  await seat(owner, 1).waitFor()
  await guest.goto(linkTo(`room?id=${roomCalled('小棋的派对房')}`))

  await front(owner).getByRole('button', { name: '游戏中心' }).click()
  await front(owner).getByRole('button', { name: game }).click()
  await front(owner).getByRole('button', { name: '确认切换' }).click()
  const seats = [owner, guest].map((page) => gameOf(page).getByRole('button', { name: '加入游戏' }))
  // A resident soon joins whoever sits alone: both come first.
  for (const sitDown of seats) await sitDown.waitFor()
  // One after the other: who sat down first begins.
  for (const sitDown of seats) {
    await sitDown.click()
    await expect(sitDown).toBeHidden()
  }
  return [owner, guest] as const
}
