// Installs the packages. It runs before any of them is there, so it uses none.
import { spawn } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, readdirSync, readFileSync, rmSync, statfsSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { holdAfterOthers } from './hold.mjs'
import { endWith } from './setup.mjs'
import { diskTrouble, installTrouble, isWithoutNetwork } from './troubles.mjs'

const FOLDER = 'node_modules'
/** Written once all is there: for which lock file and machine, and where the packages lie that this one needs. */
const STAMP = join(FOLDER, '.lumiq-installed')

/**
 * Stronger than NODE_ENV and the person's own settings, which may leave out, move or refuse what builds the app. No
 * package needs its script, and one fails where no links can be made.
 */
const WHOLE = [
  ...['--include=dev', '--include=optional', '--include=peer', '--install-strategy=hoisted'],
  ...['--ignore-scripts', '--no-engine-strict'],
]

/** Where the person's own is closed, as in many containers, or full or broken. */
const SPARE_CACHE = '.vite/npm'

const INTERRUPTIONS = ['SIGINT', 'SIGTERM', 'SIGHUP']

async function npm(...words) {
  const child = spawn('npm', [...words, '--loglevel=error'], {
    stdio: ['ignore', 'ignore', 'pipe'],
    shell: process.platform === 'win32',
  })
  // Whoever interrupts npm leaves it cleaning up for half a minute, under the next installation if there is one.
  const stop = () => {
    child.kill('SIGKILL')
    process.exit(130)
  }
  for (const name of INTERRUPTIONS) process.on(name, stop)
  let stderr = ''
  child.stderr.setEncoding('utf8').on('data', (text) => (stderr += text))
  const status = await new Promise((end) => child.on('close', end).on('error', end))
  for (const name of INTERRUPTIONS) process.off(name, stop)
  return { status, stderr }
}

/**
 * Where the packages of a lock file lie that this machine needs. Of those that bring a program for one system each, npm
 * takes what fits, and goes on in silence where it couldn't be fetched.
 */
export function neededPackages(packages, { os = process.platform, cpu = process.arch, libc = ownLibc() } = {}) {
  const machine = Object.entries({ os, cpu, libc })
  const isForHere = (one) =>
    (one.os || one.cpu) && machine.every(([what, ours]) => !one[what] || one[what].includes(ours))
  return Object.keys(packages).filter((path) => path && (!packages[path].optional || isForHere(packages[path])))
}
const ownLibc = () => (process.report.getReport().header.glibcVersionRuntime ? 'glibc' : 'musl')

/** What the packages were installed for, if none of them has gone since. */
function readStamp() {
  try {
    const { wanted, needed } = JSON.parse(readFileSync(STAMP, 'utf8'))
    return needed.every((path) => existsSync(path)) ? wanted : null
  } catch {
    return null // none, or of an older Lumiq
  }
}

/** Installs the packages that the lock file names, unless they are there already. */
export async function installPackages() {
  // Some packages bring another program for each system, and none for a Node that they don't run on.
  const [major] = process.versions.node.split('.')
  const wanted = createHash('sha256')
    .update(readFileSync('package-lock.json'))
    .update([process.platform, process.arch, major].join())
    .digest('hex')
  if (readStamp() === wanted) return
  // `npm start` and `npm test` in two windows would remove from each other what they install.
  const release = await holdAfterOthers('.vite', 'installing', 'Another window installs the packages')
  if (readStamp() !== wanted) await install(wanted)
  release()
}

async function install(wanted) {
  const isOffline = isWithoutNetwork((await npm('ping', '--fetch-retries=0')).stderr)
  if (isOffline && readStamp()) {
    // Installing begins with removing them.
    console.log('The packages should be renewed, but there is no network: going on with those that are here.')
    return
  }
  console.log('Installing packages …')
  const network = isOffline ? '--offline' : '--prefer-offline'
  const tryWith = (...words) => npm('ci', '--no-audit', '--no-fund', ...WHOLE, network, ...words)
  let { status, stderr } = await tryWith()
  if (status !== 0 && !isWithoutNetwork(stderr)) ({ status, stderr } = await tryWith(`--cache=${SPARE_CACHE}`))
  const isFull = diskTrouble(statfsSync('.'))
  rmSync(SPARE_CACHE, { recursive: true, force: true })
  if (isFull) {
    // npm may say that all went well, and leave thousands of empty files.
    for (const name of readdirSync(FOLDER)) rmSync(join(FOLDER, name), { recursive: true })
    endWith(installTrouble('ENOSPC'))
  }
  if (status !== 0) endWith(installTrouble(stderr) ?? `npm could not install the packages.\n${stderr}`)
  const needed = neededPackages(JSON.parse(readFileSync('package-lock.json', 'utf8')).packages)
  const missing = needed.find((path) => !existsSync(path))
  if (missing) endWith(`npm has left out ${missing}, or something has removed it meanwhile: try again.`)
  writeFileSync(STAMP, JSON.stringify({ wanted, needed }))
}
