// Measures how fast and how small the app is. Each figure stands beside another one, measured in the same run.
import { readdirSync, readFileSync, rmSync } from 'node:fs'
import { availableParallelism } from 'node:os'
import { pathToFileURL } from 'node:url'
import { findBrowser } from './browser.mjs'
import { installPackages } from './packages.mjs'
import { buildTested, bundle, checkFolders, TESTED } from './setup.mjs'

const all = readdirSync('tools/bench')
  .filter((file) => file.endsWith('.mjs'))
  .map((file) => file.slice(0, -'.mjs'.length))
const wanted = process.argv.length > 2 ? process.argv.slice(2) : all
const unknown = wanted.find((name) => !all.includes(name))
if (unknown) {
  console.error(`Nothing measures "${unknown}". There are: ${all.join(', ')}`)
  process.exit(1)
}

checkFolders('.local', 'dist', '.vite', 'node_modules')
await installPackages()
const executablePath = findBrowser()
await buildTested()
bundle('--config', 'tools/bench/kit/vite.config.ts')

const { getRequestListener } = await import('@hono/node-server')
const { createServer } = await import('node:http')
const { chromium } = await import('@playwright/test')
const cloud = await import(pathToFileURL(`${TESTED}/cloud/main.js`))

let clouds = 0
/** Serves a built folder with a cloud of its own. `asked` holds the addresses that were requested. */
async function serve(folder) {
  const place = `.local/bench/${++clouds}`
  const { site, connections } = cloud.openCloud(place, { isFresh: true })
  cloud.serveApp(site, folder)
  const server = createServer(getRequestListener((request) => site.fetch(request)))
  connections.attach(server)
  const asked = []
  server.on('request', ({ url }) => asked.push(url))
  await new Promise((ready) => server.listen(0, ready))
  const origin = `http://localhost:${server.address().port}`
  const Authorization = readFileSync(`${place}/command.key`, 'utf8')
  /** Runs a command, as `npm run cloud -- …` does, and gives its answer. */
  const tell = async (...words) =>
    (
      await fetch(`${origin}/command`, { method: 'POST', headers: { Authorization }, body: JSON.stringify(words) })
    ).text()
  return { origin, asked, tell }
}

const openBrowser = () => chromium.launch({ executablePath })

/** The app as it is delivered, and the one whose inside can be reached. */
async function openWorld(browser) {
  const [app, bench] = [await serve(`${TESTED}/app`), await serve('dist/bench')]
  return {
    browser,
    openBrowser,
    asked: app.asked,
    origin: app.origin,
    benchOrigin: bench.origin,
    tellCloud: bench.tell,
  }
}

const shown = (value) => (Math.abs(value) >= 100 ? value.toFixed(0) : value.toFixed(1))
function print(figures) {
  for (const { what, ours, unit, beside, limit } of figures) {
    const compared = beside ? `   ${beside[0]}: ${shown(beside[1])} ${unit}` : ''
    console.log(`${ours <= limit ? '✓' : '✗'} ${what}: ${shown(ours)} ${unit} of at most ${shown(limit)}${compared}`)
  }
}

/** Works through all measures, so many at a time, and prints what each has found. */
async function workThrough(queue, atATime) {
  const work = async () => {
    const browser = await openBrowser()
    while (queue.length > 0) {
      const measure = queue.shift()
      print(await measure(await openWorld(browser)))
    }
    await browser.close()
  }
  await Promise.all(Array.from({ length: Math.min(atATime, queue.length) }, work))
}

const measures = await Promise.all(wanted.map((name) => import(`./bench/${name}.mjs`)))
const cores = availableParallelism()
// What takes its time stands beside the same done plainly, in turns: one neighbour slows both.
await workThrough(
  measures.flatMap(({ default: measure }) => measure ?? []),
  Math.ceil(cores / 4),
)
// What is only counted needs no quiet machine.
await workThrough(
  measures.flatMap(({ count }) => count ?? []),
  Math.ceil(cores / 2),
)
rmSync('.local/bench', { recursive: true, force: true })
process.exit()
