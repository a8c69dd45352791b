/*
 * Fulfils `Engine` with a page in a browser context of its own, so closing the context ends
 * everything the phone opened.
 */
import type { Browser } from '@playwright/test'
import type { Engine } from './Phone'

/** Chromium, driven by Playwright. */
export async function openChromium(browser: Browser): Promise<Engine> {
  const context = await browser.newContext()
  const page = await context.newPage()
  return {
    go: (address) => page.goto(address),
    back: () => page.goBack(),
    reload: () => page.reload(),
    // The function travels as source text, so it can use only its arguments and what the page has,
    // nothing from around it.
    run: (work, ...given) => page.evaluate(`(${work})(...${JSON.stringify(given)})`),
    press: (x, y, ms) => page.mouse.click(x, y, { delay: ms }),
    type: (text) => page.keyboard.type(text),
    giveFile: (path) => page.setInputFiles('input[type=file]', path),
    photograph: async () => (await page.screenshot()).toString('base64'),
    close: () => context.close(),
  }
}
