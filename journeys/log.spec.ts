import { execFileSync } from 'node:child_process'
import { expect, test } from '@playwright/test'
import { signUp } from './people'

const tell = (...words: string[]) =>
  execFileSync('node', ['tools/cloud.mjs', ...words], {
    encoding: 'utf8',
    env: { PORT: '8099', ...process.env, CLOUD_FOLDER: 'test-results/cloud' },
  })

test('who runs the app can read what happened on a phone', async ({ page }) => {
  const phone = await signUp(page)
  await expect.poll(() => tell('fetch-log', phone)).toContain('asked')
  await expect.poll(() => tell('read-log', phone)).toContain('页面推入: /registerInfo')
})
