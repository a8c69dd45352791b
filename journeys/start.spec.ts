/*
 * Starts the app's server as a child process in two ways, then measures what a fresh page loads.
 * The loop reads the address from the server's own output, opens it, asks the same address for a
 * file, and asks the command line for the people. The last test compares the times of requests
 * with the moment at which the first balloon of the sky is in the page.
 */
import { execFileSync, spawn } from 'node:child_process'
import { expect, test } from './journey'
import { signIn } from './people'

for (const [what, tool] of [
  ['what is built', 'serveBuilt'],
  ['what is being edited', 'dev'],
]) {
  test(`${what} opens the app, says where, and does what it is told from outside`, async ({ page }, info) => {
    // On port 0 it finds a free one itself.
    const env = { ...process.env, PORT: '0', CLOUD_FOLDER: info.outputPath('world'), BUILT: 'dist/tested' }
    const server = spawn('node', [`tools/${tool}.mjs`], { env })
    let greeting = ''
    server.stdout.on('data', (words) => (greeting += words))
    // Output comes in pieces: the newline must have arrived too, or an address could be taken with
    // half of its port.
    const findAddress = () => /http:\S+(?=\n)/.exec(greeting)?.[0]
    // The first start of what is being edited prepares its packages.
    await expect.poll(findAddress, { timeout: 90_000 }).toBeTruthy()
    const address = findAddress()!
    await page.goto(address)
    await page.getByText('同意并进入').waitFor()
    // The app and its cloud share one address.
    const { headers } = await fetch(`${address}/effects/rose.mp4`)
    expect(headers.get('Content-Type')).toBe('video/mp4')
    expect(execFileSync('node', ['tools/cloud.mjs', 'people'], { env, encoding: 'utf8' })).toContain('小满')
    server.kill()
  })
}

test('a start asks for little until the sky stands', async ({ page }) => {
  await signIn(page)
  await page.addInitScript(() => {
    // Set up before the app's own scripts run, and stopped at the first balloon, so there is one
    // mark.
    const watch = new MutationObserver(() => {
      if (!document.querySelector('.sky-balloon')) return
      watch.disconnect()
      performance.mark('sky')
    })
    watch.observe(document, { subtree: true, childList: true })
  })
  await page.goto('/')
  await page.locator('.sky-balloon').first().waitFor()
  const asked = await page.evaluate(() => {
    const sky = performance.getEntriesByName('sky')[0]!.startTime
    const files = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
    return files.filter(({ startTime }) => startTime < sky).map(({ name }) => name)
  })
  // Without a lower bound an empty list would pass as well.
  expect(asked.length).toBeGreaterThan(5)
  expect(asked.length, asked.join('\n')).toBeLessThan(40)
})
