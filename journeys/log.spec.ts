import { expect, test } from '@playwright/test'
import { signUp, tellCloud } from './people'

test('who runs the app can read what happened on a phone', async ({ page }) => {
  const phone = await signUp(page)
  await expect.poll(() => tellCloud('fetch-log', phone)).toContain('asked')
  await expect.poll(() => tellCloud('read-log', phone)).toContain('页面推入: /registerInfo')
})

test('a crash is reported, however long the story, and after the next start where there was no way', async ({
  page,
}) => {
  await signUp(page)
  await page.route('**/outside/crashes', (route) => route.abort())
  const failed = page.waitForEvent('requestfailed', (request) => request.url().endsWith('/outside/crashes'))
  await page.evaluate(() => {
    setTimeout(() => {
      throw new Error('long '.repeat(20_000))
    })
  })
  await failed
  await page.unrouteAll()
  const report = page.waitForResponse('**/outside/crashes')
  await page.reload()
  expect((await report).ok()).toBe(true)
})
