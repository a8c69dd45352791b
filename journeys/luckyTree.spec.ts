import { expect, type Page, test } from '@playwright/test'
import { front, linkTo, signUp } from './people'

const packs = (page: Page) => front(page).locator('[data-name=packs]')
const feed = (page: Page, times: number) =>
  front(page)
    .getByRole('button', { name: new RegExp(`施肥 ×${times}\\b`) })
    .click()

async function openTree(page: Page) {
  const phone = await signUp(page, '种树的人')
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
