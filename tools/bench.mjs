// Measures how fast and how small the app is. Each figure stands beside another one, measured in the same run.
import { readdirSync, readFileSync, rmSync } from 'node:fs'
import { findBrowser } from './browser.mjs'
import { build, bundle, installPackages, root } from './setup.mjs'

const all = readdirSync('tools/bench')
  .filter((file) => file.endsWith('.mjs'))
  .map((file) => file.slice(0, -'.mjs'.length))
const wanted = process.argv.length > 2 ? process.argv.slice(2) : all
const unknown = wanted.find((name) => !all.includes(name))
if (unknown) {
  console.error(`Nothing measures "${unknown}". There are: ${all.join(', ')}`)
  process.exit(1)
}

installPackages()
const executablePath = findBrowser()
build()
bundle('--config', 'tools/bench/kit/vite.config.ts')

const { getRequestListener } = await import('@hono/node-server')
const { createServer } = await import('node:http')
const { chromium } = await import('@playwright/test')
const cloud = await import(`file://${root}/dist/cloud/main.js`)

const keys = {}
/** The addresses that the built app has requested. */
const asked = []
async function serve(folder) {
  const place = `.local/bench/${folder}`
  const { site, lines } = cloud.openCloud(place, { isFresh: true })
  keys[folder] = readFileSync(`${place}/command.key`, 'utf8')
  cloud.serveApp(site, folder)
  const server = createServer(getRequestListener((request) => site.fetch(request)))
  lines.attach(server)
  if (folder === 'dist/app') server.on('request', ({ url }) => asked.push(url))
  await new Promise((ready) => server.listen(0, ready))
  return `http://localhost:${server.address().port}`
}

/** Runs a command in the cloud of the measured app, as `npm run cloud -- …` does. */
const tellCloud = (...words) =>
  fetch(`${world.benchOrigin}/command`, {
    method: 'POST',
    headers: { Authorization: keys['dist/bench'], 'Content-Type': 'application/json' },
    body: JSON.stringify(words),
  })

const browser = await chromium.launch({ executablePath })
const world = { browser, asked, origin: await serve('dist/app'), benchOrigin: await serve('dist/bench'), tellCloud }
const shown = (value) => (Math.abs(value) >= 100 ? value.toFixed(0) : value.toFixed(1))
for (const name of wanted) {
  const { default: measure } = await import(`./bench/${name}.mjs`)
  for (const { what, ours, unit, beside, limit } of await measure(world)) {
    const compared = beside ? `   ${beside[0]}: ${shown(beside[1])} ${unit}` : ''
    console.log(`${ours <= limit ? '✓' : '✗'} ${what}: ${shown(ours)} ${unit} of at most ${shown(limit)}${compared}`)
  }
}
await browser.close()
rmSync('.local/bench', { recursive: true, force: true })
process.exit()
