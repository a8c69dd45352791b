// What each measure gets: a browser, and two clouds that nobody else uses.
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { createServer } from 'node:http'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { getRequestListener } from '@hono/node-server'
import { chromium } from '@playwright/test'
import { TESTED } from '../../setup.mjs'

/** Serves a built app with a cloud of its own. `asked` holds the addresses that were requested. */
async function serve(app, folder) {
  const { openCloud, serveApp } = await import(pathToFileURL(`${TESTED}/cloud/main.js`))
  const { site, connections, close: closeCloud } = openCloud(folder)
  serveApp(site, app)
  const server = createServer(getRequestListener((request) => site.fetch(request)))
  connections.attach(server)
  const asked = []
  server.on('request', ({ url }) => asked.push(url))
  await new Promise((ready) => server.listen(0, ready))
  const origin = `http://localhost:${server.address().port}`
  const Authorization = readFileSync(join(folder, 'command.key'), 'utf8')
  /** Runs a command, as `npm run cloud -- …` does, and gives its answer. */
  const tell = async (...words) =>
    (
      await fetch(`${origin}/command`, { method: 'POST', headers: { Authorization }, body: JSON.stringify(words) })
    ).text()
  async function close() {
    await closeCloud()
    server.close()
    server.closeAllConnections()
  }
  return { origin, asked, tell, close }
}

/** `folder` is for whatever a measure keeps on the disk. Call `close` in the end. */
export async function openWorld() {
  const folder = mkdtempSync(join(tmpdir(), 'lumiq-'))
  const openBrowser = () => chromium.launch({ executablePath: process.env.CHROMIUM })
  // The app as it is delivered, and the one whose inside can be reached.
  const app = await serve(`${TESTED}/app`, join(folder, 'app'))
  const bench = await serve('dist/bench', join(folder, 'bench'))
  const browser = await openBrowser()
  return {
    folder,
    browser,
    openBrowser,
    asked: app.asked,
    origin: app.origin,
    benchOrigin: bench.origin,
    tellCloud: bench.tell,
    async close() {
      await browser.close()
      await Promise.all([app.close(), bench.close()])
      rmSync(folder, { recursive: true })
    },
  }
}
