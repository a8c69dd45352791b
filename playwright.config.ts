import { defineConfig } from '@playwright/test'

const port = Number(process.env.PORT ?? 8099)

export default defineConfig({
  testDir: 'journeys',
  fullyParallel: true,
  workers: 4,
  // A busy machine is no fault of the app.
  timeout: 90_000,
  expect: { timeout: 10_000 },
  retries: process.env.CI ? 2 : 0,
  reporter: 'list',
  outputDir: 'test-results',
  use: {
    baseURL: `http://localhost:${port}`,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    viewport: { width: 375, height: 812 },
    hasTouch: true,
    // What lies on the device would hide what a journey does to the network.
    serviceWorkers: 'block',
    permissions: ['microphone'],
    screenshot: 'only-on-failure',
    launchOptions: {
      executablePath: process.env.CHROMIUM,
      args: ['--use-fake-ui-for-media-stream', '--use-fake-device-for-media-stream'],
    },
  },
  webServer: {
    command: 'node tools/serveBuilt.mjs --fresh',
    port,
    env: { PORT: String(port), CLOUD_FOLDER: 'test-results/cloud', TZ: 'Asia/Shanghai' },
  },
})
