// The start of somebody who was here before.
import { newPhone, signInByHand, slowDown } from './phone.mjs'

/** What the device of somebody holds who was here before: each measure hands it to a new phone. */
export async function signInOnce({ browser, origin }) {
  const context = await newPhone(browser)
  const page = await context.newPage()
  await signInByHand(page, origin)
  await page.waitForTimeout(2000)
  const storageState = await context.storageState({ indexedDB: true })
  await context.close()
  return storageState
}

/** Runs in the page, before the app does: when the logo stands, and when a finger reaches a tab and a balloon. */
export function watchStart() {
  const reaches = (selector) => {
    const { left, top, width, height } = document.querySelector(selector).getBoundingClientRect()
    return document.elementFromPoint(left + width / 2, top + height / 2)?.closest(selector)
  }
  globalThis.start = new Promise((done) => {
    let logo = 0
    const look = () => {
      const isLogoThere = document.querySelector('[data-name="/splash"]:not(.is-leaving)')
      if (isLogoThere) logo ||= performance.now()
      const isDrawn = logo && !isLogoThere && document.querySelector('.sky-balloon')
      if (!isDrawn || !reaches('[role="tab"]') || !reaches('.sky-balloon')) return requestAnimationFrame(look)
      // Drawn, and free to answer.
      requestAnimationFrame(() => setTimeout(() => done({ logo, sky: performance.now() })))
    }
    requestAnimationFrame(look)
  })
}

export async function openMorning({ browser, origin }, storageState, prepare = slowDown) {
  const context = await newPhone(browser, { storageState, serviceWorkers: 'block' })
  const page = await context.newPage()
  await page.addInitScript(watchStart)
  await prepare(page)
  await page.goto(origin, { waitUntil: 'commit' })
  return { context, page, ...(await page.evaluate(() => globalThis.start)) }
}
