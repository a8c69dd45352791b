// Installs the packages. It runs before any of them is there, so it uses none.
import { spawn } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { holdAfterOthers } from './hold.mjs'
import { endWith } from './setup.mjs'
import { installTrouble, isWithoutNetwork } from './troubles.mjs'

const STAMP = 'node_modules/.lumiq-installed'
/** What npm has put there, written by itself. */
const LIST = 'node_modules/.package-lock.json'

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

function areThere() {
  try {
    const { packages } = JSON.parse(readFileSync(LIST, 'utf8'))
    return Object.keys(packages).every((path) => existsSync(path))
  } catch {
    return false // none, or cut off: npm was stopped while it wrote
  }
}

const readStamp = () => (existsSync(STAMP) && areThere() ? readFileSync(STAMP, 'utf8') : null)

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
  const { status, stderr } = await npm('ci', '--no-audit', '--no-fund', isOffline ? '--offline' : '--prefer-offline')
  if (status !== 0) endWith(installTrouble(stderr) ?? `npm could not install the packages.\n${stderr}`)
  writeFileSync(STAMP, wanted)
  if (!readStamp()) endWith('Something has removed packages while they were being installed: try again.')
}
