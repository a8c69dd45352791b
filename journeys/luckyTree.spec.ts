/*
 * These journeys feed the tree of a room and follow the packs that it costs. One takes the prize
 * from the tree to the backpack and back, the other begins with no packs and buys water for
 * diamonds. `packs` and `feed` look only at what is in front, so a page or dialog on top has to be
 * closed before they are used again.
 */
import type { Page } from '@playwright/test'
import { cloud, expect, test } from './journey'
import { front, linkTo, signIn } from './people'

const packs = (page: Page) => front(page).locator('[data-name=packs]')
const feed = (page: Page, times: number) =>
  front(page)
    .getByRole('button', { name: new RegExp(`施肥 ×${times}\\b`) })
    .click()

async function openTree(page: Page) {
  const { phone } = await signIn(page, { nickname: '种树的人' })
  await page.goto(linkTo('room?id=0'))
  await front(page).getByRole('button', { name: '幸运树' }).click()
  return phone
}

test('who fertilises the tree in a room finds in the backpack what fell, and comes back to the tree', async ({
  page,
}) => {
  await openTree(page)
  await expect(packs(page)).toHaveText('3')
  await feed(page, 1)
  await expect(front(page).getByText('恭喜获得')).toBeVisible()
  // Read while the dialog is open, since its name is needed to find the prize in the backpack.
  const prize = await front(page).locator('[data-name=prize]').innerText()
  await front(page).getByRole('button', { name: '好哒' }).click()
  await expect(packs(page)).toHaveText('2')
  await front(page).getByRole('button', { name: '背包' }).click()
  await expect(front(page).getByRole('tab', { name: '背包', selected: true })).toBeVisible()
  await front(page)
    .getByRole('button', { name: new RegExp(prize) })
    .click()
  await expect(front(page).getByRole('button', { name: '赠送' })).toBeVisible()
  await page.goBack()
  await expect(packs(page)).toHaveText('2')
})

test('who runs out of packs gets water for diamonds, and diamonds where those run out', async ({ page }) => {
  const { phone } = await signIn(page, { nickname: '浇水的人' })
  // Set before the room is opened. The 20 diamonds do not pay for the amount chosen at first,
  // which leads to the top-up page, but just for ×1. A luck of 119 lacks so little that a single
  // feeding brings the box.
  for (const [what, value] of Object.entries({ diamonds: 20, packs: 0, luck: 119 }))
    cloud.tell('set', phone, what, `${value}`)
  await page.goto(linkTo('room?id=0&operation=1'))
  await expect(packs(page)).toHaveText('0')
  await feed(page, 1)
  await front(page).getByRole('button', { name: '购买水滴' }).click()
  await expect(front(page).getByText('充值钻石')).toBeVisible()
  await page.goBack()
  await front(page).getByRole('radio', { name: '×1 钻石 20' }).click()
  await front(page).getByRole('button', { name: '购买水滴' }).click()
  await expect(packs(page)).toHaveText('1')
  await feed(page, 1)
  await front(page).getByRole('button', { name: '好哒' }).click()
  // Luck has come as far as a box.
  await front(page).getByRole('button', { name: '砸 金苹果' }).click()
  await expect(front(page).getByText('恭喜获得')).toBeVisible()
  await front(page).getByRole('button', { name: '好哒' }).click()
  // The one pack bought went into the feeding; opening the box takes none.
  await expect(packs(page)).toHaveText('0')
})
