import type { BrowserType, LaunchOptions } from '@playwright/test'
import type { Engine } from './Phone'

export async function openChromium(chromium: BrowserType, options: LaunchOptions): Promise<Engine> {
  const browser = await chromium.launch(options)
  const context = await browser.newContext({
    viewport: { width: 375, height: 812 },
    locale: 'zh-CN',
    permissions: ['microphone', 'notifications'],
  })
  const page = await context.newPage()
  return {
    go: (address) => page.goto(address),
    back: () => page.goBack(),
    reload: () => page.reload(),
    run: (work, ...given) => page.evaluate(`(${work})(...${JSON.stringify(given)})`),
    press: (x, y, ms) => page.mouse.click(x, y, { delay: ms }),
    type: (text) => page.keyboard.type(text),
    giveFile: (path) => page.setInputFiles('input[type=file]', path),
    photograph: async () => (await page.screenshot()).toString('base64'),
    close: () => browser.close(),
  }
}
