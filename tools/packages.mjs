// Installs the packages. It runs before any of them is there, so it uses none.
import { spawn } from 'node:child_process'
import { existsSync, readdirSync, readFileSync, rmSync, statfsSync } from 'node:fs'
import { join } from 'node:path'
import { holdAfterOthers } from './hold.mjs'
import { endWith } from './setup.mjs'
import { diskTrouble, installTrouble, isWithoutNetwork } from './troubles.mjs'

const FOLDER = 'node_modules'
/** npm notes there what it has installed, once all is there. */
const NOTES = join(FOLDER, '.package-lock.json')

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

const readPackages = (path) => JSON.parse(readFileSync(path, 'utf8')).packages

/** The packages that are here, if none of them has gone since. */
function readInstalled() {
  try {
    const packages = readPackages(NOTES)
    return Object.keys(packages).every((path) => existsSync(path)) ? packages : null
  } catch {
    return null
  }
}

/** Where a package should lie that the lock file names, and isn't there in this version. */
function findMissing() {
  const [wanted, installed] = [readPackages('package-lock.json'), readInstalled()]
  return neededPackages(wanted).find((path) => installed?.[path]?.version !== wanted[path].version)
}

/** Whether all that the app names itself is here in some version: without a network one goes on with that. */
function canGoOn() {
  const installed = readInstalled()
  const { dependencies, devDependencies } = readPackages('package-lock.json')['']
  return Object.keys({ ...dependencies, ...devDependencies }).every((name) => installed?.[`${FOLDER}/${name}`])
}

/** Installs the packages that the lock file names, unless they are there already, whoever has installed them. */
export async function installPackages() {
  if (!findMissing()) return
  // `npm start` and `npm test` in two windows would remove from each other what they install.
  const release = await holdAfterOthers('.vite', 'installing', 'Another window installs the packages')
  if (findMissing()) await install()
  release()
}

async function install() {
  const isOffline = isWithoutNetwork((await npm('ping', '--fetch-retries=0')).stderr)
  if (isOffline && canGoOn()) {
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
  const missing = findMissing()
  if (missing) endWith(`npm has left out ${missing}, or something has removed it meanwhile: try again.`)
}
