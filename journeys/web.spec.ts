import { expect, type Page, test } from '@playwright/test'
import { front, signUp } from './people'

/** The web page that stands in the app. */
const inside = (page: Page) => front(page).frameLocator('iframe')

test('the levels page stands in the app, from another host, and its own arrow closes it', async ({ page }) => {
  await signUp(page)
  await page.getByRole('tab', { name: '我的' }).click()
  await page.getByRole('button', { name: '等级' }).first().click()
  await inside(page).getByRole('heading', { name: '等级说明' }).waitFor()
  expect(new URL(page.frames().at(-1)!.url()).hostname).toBe('127.0.0.1')
  await expect(front(page).locator('header')).toBeHidden()
  await inside(page).getByRole('button', { name: '返回' }).click()
  await expect(page.locator('.layer[data-name="/web"]')).toHaveCount(0)
  await expect(page.getByRole('tab', { name: '我的' })).toBeVisible()
})
