/*
 * Tests long lists that draw only some of their rows, so a person has to be scrolled to before a
 * row exists. The cloud supplies the crowd: people signs in numbered residents, and readUpTo walks
 * the list until one of them is there. What is checked is the place of a row after the list has
 * grown, and that its ends can be reached.
 */
import type { Page } from '@playwright/test'
import { cloud, expect, test } from './journey'
import { front, linkTo, placeOf, roomCalled, signIn } from './people'

const names = (count: number, name: string) => Array.from({ length: count }, (_, at) => `${name}${at}`)
const people = (count: number, name: string) => names(count, name).map((nickname) => cloud.signIn({ nickname }).id)

/** Lets somebody stand in the middle of the list. It draws only rows near the screen: so it goes to its end, and back. */
async function readUpTo(page: Page, nickname: string) {
  // Exact, since 老友3 would otherwise also match 老友30.
  const row = front(page).getByText(nickname, { exact: true })
  let step = 300
  await expect(async () => {
    const rows = front(page).locator('.list-rows').first()
    // A scrollTop that does not change means the end was reached. The step then turns from 300 to
    // -300, and the search goes back the other way.
    const isAtEnd = await rows.evaluate((rows, by) => {
      const area = rows.closest('.scroll-area')!
      const before = area.scrollTop
      area.scrollBy(0, by)
      return area.scrollTop === before
    }, step)
    if (isAtEnd) step = -step
    await expect(row).toBeAttached({ timeout: 100 })
  }).toPass({ intervals: [0] })
  await row.evaluate((name) => name.scrollIntoView({ block: 'center' }))
  return { row, top: async () => (await row.boundingBox())?.y }
}

test('whoever comes back to a long list finds the row that they read where it was, under all who are new', async ({
  page,
}) => {
  const me = await signIn(page)
  for (const id of people(60, '老友')) cloud.befriend(me.id, id)
  await page.goto(linkTo('followFansList'))
  const { row, top } = await readUpTo(page, '老友30')
  const { y: before } = await placeOf(row)
  await row.locator('xpath=../preceding-sibling::*').click()
  await expect(front(page).getByRole('button', { name: '聊一聊' })).toBeVisible()
  for (const id of people(25, '新友')) cloud.befriend(me.id, id)
  // Awaited to its end below: before the new list has come, the row would stand in its old place
  // anyway and prove nothing.
  const renewed = page.waitForResponse(/relation\/friends/)
  await page.goBack()
  await (await renewed).finished()
  await expect.poll(top).toBe(before)
  // Walks through 老友30 to 老友59 and the 25 new ones, so a row lost while the list was renewed would
  // be noticed. It ends at 新友24, the last to be befriended, whose row must be the first.
  for (const name of [...names(60, '老友').slice(30), ...names(25, '新友')]) await readUpTo(page, name)
  await expect(front(page).locator('.list-row').first()).toContainText('新友24')
})

test('everybody in a room can be scrolled to, however few rows the phone has space for', async ({ page }) => {
  await signIn(page)
  await page.setViewportSize({ width: 320, height: 420 })
  await page.goto(linkTo(`room?id=${roomCalled('深夜电台')}`))
  await front(page)
    .getByRole('button', { name: /^在线用户/ })
    .click()
  const last = front(page).locator('.list-row').last()
  // Guards the test itself: if the last row were visible from the start, scrolling would show
  // nothing.
  await expect(last).not.toBeInViewport()
  await front(page).locator('.list-row').first().hover()
  await page.mouse.wheel(0, 2000)
  await expect(last).toBeInViewport({ ratio: 0.9 })
})
