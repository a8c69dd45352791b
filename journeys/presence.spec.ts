/*
 * Follows one person's presence from both ends: the numbers that the page reports in its requests,
 * and the word that the cloud then has for that phone. `look` plays the change of tabs, and
 * closing the page comes last.
 */
import type { Page } from '@playwright/test'
import { cloud, expect, test } from './journey'
import { signIn } from './people'

/** Hides or shows the page, as when somebody changes tabs. Several changes follow each other at once. */
const look = (page: Page, ...isAway: boolean[]) =>
  page.evaluate((all) => {
    for (const hidden of all) {
      // An own property hides the getter of the prototype; `configurable` lets the next change
      // define it again.
      Object.defineProperty(document, 'hidden', { configurable: true, value: hidden })
      document.dispatchEvent(new Event('visibilitychange'))
    }
  }, isAway)

test('the app tells the cloud who is here, away or gone', async ({ page }) => {
  await page.routeWebSocket('**/messages/**', (connection) => connection.close()) // the message service would notice as well
  const { phone } = await signIn(page)
  const presence = () => cloud.tell('people').match(new RegExp(`${phone} +(\\w+)`))?.[1]
  const reports: unknown[] = []
  page.on('request', (request) => {
    if (request.url().endsWith('/user/status/sync')) reports.push(request.postDataJSON().action)
  })

  await page.goto('/')
  await expect.poll(() => reports).toEqual([1])
  // Away and back at once adds a single 2 and no 3. Staying away then adds the 3, and returning
  // another 2.
  await look(page, true, false)
  await expect.poll(() => reports).toEqual([1, 2])
  await look(page, true)
  await expect.poll(presence).toBe('away')
  await look(page, false)
  await expect.poll(presence).toBe('here')
  await expect.poll(() => reports).toEqual([1, 2, 3, 2])
  await page.close()
  await expect.poll(presence).toBe('gone')
})
