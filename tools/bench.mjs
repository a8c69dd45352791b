// Measures how fast and how small the app is. Each figure stands beside another one, measured in the same run.
import { readdirSync } from 'node:fs'
import { availableParallelism } from 'node:os'
import { findBrowser } from './browser.mjs'
import { installPackages } from './packages.mjs'
import { buildBench, checkFolders, endWith } from './setup.mjs'

const all = readdirSync('tools/bench')
  .filter((file) => file.endsWith('.mjs'))
  .map((file) => file.slice(0, -'.mjs'.length))
const wanted = process.argv.length > 2 ? process.argv.slice(2) : all
const unknown = wanted.find((name) => !all.includes(name))
if (unknown) endWith(`Nothing measures "${unknown}". There are: ${all.join(', ')}`)

checkFolders('dist', '.vite', 'node_modules')
await installPackages()
process.env.CHROMIUM = findBrowser()
await buildBench()

const { openWorld } = await import('./bench/kit/openWorld.mjs')

const shown = (value) => (Math.abs(value) >= 100 ? value.toFixed(0) : value.toFixed(1))
function print({ what, ours, unit, beside, limit }) {
  const compared = beside ? `   ${beside[0]}: ${shown(beside[1])} ${unit}` : ''
  console.log(`${ours <= limit ? '✓' : '✗'} ${what}: ${shown(ours)} ${unit} of at most ${shown(limit)}${compared}`)
}

/** A measure that fails is named, and the others go on. */
async function run({ name, measure }) {
  const world = await openWorld()
  try {
    for (const figure of await measure(world)) print(figure)
  } catch (error) {
    console.log(`✗ ${name} could not be measured: ${error.message}`)
    process.exitCode = 1
  }
  await world.close()
}
// What else a failed measure has asked for ends with its browser, and must not end the others.
process.on('unhandledRejection', (error) => console.log(`  ${String(error).split('\n')[0]}`))

/** Works through all measures, so many at a time. */
async function workThrough(queue, atATime) {
  const work = async () => {
    while (queue.length > 0) await run(queue.shift())
  }
  await Promise.all(Array.from({ length: atATime }, work))
}

const [timed, counted] = [[], []]
for (const name of wanted) {
  const { default: measure, count = [] } = await import(`./bench/${name}.mjs`)
  if (measure) timed.push({ name, measure })
  for (const one of [count].flat()) counted.push({ name, measure: one })
}
const cores = availableParallelism()
// What takes its time stands beside the same done plainly, in turns: one neighbour slows both.
await workThrough(timed, Math.ceil(cores / 4))
// What is only counted needs no quiet machine.
await workThrough(counted, Math.ceil(cores / 2))
process.exit()
