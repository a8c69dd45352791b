// How fast and how small, each figure beside what it is compared with, both measured in this run.
import { rmSync } from 'node:fs'
import { findBrowser } from './browser.mjs'
import { build, installPackages, root, run } from './setup.mjs'

installPackages()
const executablePath = findBrowser()
build()
run('npx', ['vite', 'build', '--logLevel', 'warn', '--config', 'tools/bench/vite.config.ts'])

const { getRequestListener } = await import('@hono/node-server')
const { createServer } = await import('node:http')
const { chromium } = await import('@playwright/test')
const cloud = await import(`file://${root}/dist/cloud/main.js`)

async function serve(folder) {
  const { site, lines } = cloud.openCloud('.local/bench', { isFresh: true })
  cloud.serveApp(site, folder)
  const server = createServer(getRequestListener((request) => site.fetch(request)))
  lines.attach(server)
  await new Promise((ready) => server.listen(0, ready))
  return `http://localhost:${server.address().port}`
}

const measures = {
  start: async () => (await import('./bench/start.mjs')).measureStart,
  models: async () => (await import('./bench/pages.mjs')).measureModels,
  files: async () => (await import('./bench/files.mjs')).measureFiles,
  list: async () => (await import('./bench/list.mjs')).measureList,
  people: async () => (await import('./bench/people.mjs')).measurePeople,
  pages: async () => (await import('./bench/pages.mjs')).measurePages,
  pictures: async () => (await import('./bench/pictures.mjs')).measurePictures,
}

const browser = await chromium.launch({ executablePath })
const world = { browser, origin: await serve('dist/app'), benchOrigin: await serve('dist/bench') }
const wanted = process.argv.slice(2)
const shown = (value) => (Math.abs(value) >= 100 ? value.toFixed(0) : value.toFixed(1))
for (const [name, load] of Object.entries(measures)) {
  if (wanted.length > 0 && !wanted.includes(name)) continue
  const measure = await load()
  for (const { what, ours, unit, beside, limit } of await measure(world)) {
    const compared = beside ? `   ${beside[0]}: ${shown(beside[1])} ${unit}` : ''
    console.log(`${ours <= limit ? '✓' : '✗'} ${what}: ${shown(ours)} ${unit} of at most ${shown(limit)}${compared}`)
  }
}
await browser.close()
rmSync('.local/bench', { recursive: true, force: true })
process.exit()
