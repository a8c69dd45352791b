/**
 * Opens contexts shaped like a touch phone and runs measurements on them. Runs are awaited one
 * after the other, so they do not compete for the machine, and their results can be reduced to a
 * middle value.
 */
export const SPLASH_MS = 600

/**
 * Sorts a copy, so the caller's list keeps its order. An even count gives the upper of the two
 * middle values: 1, 2, 3, 4 gives 3.
 */
export const median = (values) => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)]

export async function times(count, run) {
  const results = []
  for (let at = 0; at < count; at++) results.push(await run(at))
  return results
}

export const newPhone = (browser) =>
  browser.newContext({ viewport: { width: 375, height: 812 }, locale: 'zh-CN', hasTouch: true })

/** A cheap phone is several times slower than this machine. */
export async function slowDown(page, rate) {
  const session = await page.context().newCDPSession(page)
  await session.send('Emulation.setCPUThrottlingRate', { rate })
  return session
}
