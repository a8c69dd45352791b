// How fast and how small, each figure beside what it is compared with, both measured in this run.
import { readdirSync, rmSync } from 'node:fs'
import { findBrowser } from './browser.mjs'
import { build, installPackages, root, run } from './setup.mjs'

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
run('npx', ['vite', 'build', '--logLevel', 'warn', '--config', 'tools/bench/kit/vite.config.ts'])

const { getRequestListener } = await import('@hono/node-server')
const { createServer } = await import('node:http')
const { chromium } = await import('@playwright/test')
const cloud = await import(`file://${root}/dist/cloud/main.js`)

async function serve(folder) {
  const { site, lines } = cloud.openCloud(`.local/bench/${folder}`, { isFresh: true })
  cloud.serveApp(site, folder)
  const server = createServer(getRequestListener((request) => site.fetch(request)))
  lines.attach(server)
  await new Promise((ready) => server.listen(0, ready))
  return `http://localhost:${server.address().port}`
}

const browser = await chromium.launch({ executablePath })
const world = { browser, origin: await serve('dist/app'), benchOrigin: await serve('dist/bench') }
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
