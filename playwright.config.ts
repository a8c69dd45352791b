import { defineConfig } from '@playwright/test'
import { middayZone } from './testing/middayZone.mjs'

// One for the whole run: each worker reads this file again.
process.env.JOURNEYS_ZONE ??= middayZone()
process.env.TZ = process.env.JOURNEYS_ZONE

export default defineConfig({
  testDir: 'journeys',
  fullyParallel: true,
  workers: '100%',
  // Long enough for the busiest machine: only what fails waits so long.
  timeout: 180_000,
  expect: { timeout: 30_000 },
  reporter: 'list',
  outputDir: 'test-results',
  use: {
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
