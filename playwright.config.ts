import { defineConfig } from '@playwright/test'
import { middayZone } from './testing/middayZone.mjs'

// One for the whole run: each worker reads this file again.
process.env.JOURNEYS_ZONE ??= middayZone()
process.env.TZ = process.env.JOURNEYS_ZONE

/** How long a journey waits for one thing, such as a button that is called otherwise by now. */
const PATIENCE_MS = 60_000

/** These take longest. Begun last, they would stand alone in the end. */
const LONG = /(truth|silence|voices|room|reports|start)\.spec/

export default defineConfig({
  testDir: 'journeys',
  fullyParallel: true,
  workers: '100%',
  // Long enough for the busiest machine: only what fails waits so long.
  timeout: 600_000,
  expect: { timeout: PATIENCE_MS, toPass: { timeout: 3 * PATIENCE_MS } },
  // Where a red run holds up everybody, one that fails by chance is tried again, and named flaky.
  retries: process.env.CI ? 1 : 0,
  reporter: 'list',
  outputDir: 'test-results',
  projects: [{ testMatch: LONG }, { testIgnore: LONG }],
  use: {
    actionTimeout: PATIENCE_MS,
    locale: 'zh-CN',
    timezoneId: process.env.JOURNEYS_ZONE,
    viewport: { width: 375, height: 812 },
    hasTouch: true,
    // What lies on the device would hide what a journey does to the network.
    serviceWorkers: 'block',
    permissions: ['microphone', 'notifications'],
    screenshot: 'only-on-failure',
    launchOptions: {
      executablePath: process.env.CHROMIUM,
      args: [
        '--use-fake-ui-for-media-stream',
        '--use-fake-device-for-media-stream',
        // As on an iPhone: each player has to be started by a tap once.
        '--autoplay-policy=user-gesture-required',
      ],
    },
  },
})
