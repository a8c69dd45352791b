import { type Browser, expect, type Page } from '@playwright/test'
import { front, linkTo, newNumber, signUp, tellCloud } from './people'

/** The page of the game that a room plays. */
export const gameOf = (page: Page) => page.frameLocator('.game-view iframe')

/** Two people in the room of the first, where each has taken a place in a game. */
export async function sitDownToPlay(browser: Browser, game: string) {
  const [host, guest] = await Promise.all([0, 1].map(async () => (await browser.newContext()).newPage()))
  const phone = newNumber()
  const name = `小棋${phone[2]}${phone.slice(-4)}` // others play at the same time
  await Promise.all([signUp(host!, name, phone), signUp(guest!, '阿博')])
  tellCloud('set', phone, 'certified', 'on')
  await host!.getByRole('tab', { name: '派对' }).click()
  await front(host!).getByRole('button', { name: '我的房间' }).click()
  await expect(front(host!).getByRole('button', { name: '在线用户' })).toBeVisible()
  const room = tellCloud('rooms').match(new RegExp(`^ *(\\d+).*${name}的派对房`, 'm'))![1]
  await guest!.goto(linkTo(`room?id=${room}`))

  await front(host!).getByRole('button', { name: '游戏中心' }).click()
  await front(host!).getByRole('button', { name: game }).click()
  await front(host!).getByRole('button', { name: '确认切换' }).click()
  // At once one after the other: a place that stays open is taken by a resident.
  const buttons = [host!, guest!].map((page) => gameOf(page).getByRole('button', { name: '加入游戏' }))
  for (const button of buttons) await expect(button).toBeVisible({ timeout: 30_000 })
  for (const button of buttons) await button.click()
  return [host!, guest!] as const
}
