import { expect, test } from '@playwright/test'
import { signUp, tellCloud } from './people'

test('who runs the app can read what happened on a phone', async ({ page }) => {
  const phone = await signUp(page)
  await expect.poll(() => tellCloud('fetch-log', phone)).toContain('asked')
  await expect.poll(() => tellCloud('read-log', phone)).toContain('页面推入: /registerInfo')
})
