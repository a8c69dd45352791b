// Shared by the scripts here. It runs before any package is installed, so it uses none.
import { spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { accessSync, constants, existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname, join, resolve } from 'node:path'
import { fileURLToPath } from 'node:url'
import { folderTrouble, installTrouble, isWithoutNetwork, nodeTrouble } from './machine.mjs'

/** Prints a sentence and ends this process. Without one, all is well. */
export function endWith(trouble) {
  if (!trouble) return
  console.error(trouble)
  process.exit(1)
}

endWith(nodeTrouble(process.versions.node))

export const root = join(dirname(fileURLToPath(import.meta.url)), '..')
process.chdir(root)

/** Where the cloud keeps its world. */
export const cloudFolder = process.env.CLOUD_FOLDER ?? '.local'

const isWindows = process.platform === 'win32'

/** Whether this person can write there, and into all that lies in it. */
function isWritable(path, isDeep = false) {
  try {
    accessSync(path, constants.W_OK)
    return !isDeep || readdirSync(path, { recursive: true }).every((name) => isWritable(join(path, name)))
  } catch {
    return false
  }
}

/** Ends with a sentence where this person can't write these folders, or make those that are missing. */
export function checkFolders(...folders) {
  const parents = folders.filter((folder) => !existsSync(folder)).map((folder) => dirname(resolve(folder)))
  const closed = parents.find((parent) => existsSync(parent) && !isWritable(parent))
  // Of packages there are too many to look at each.
  const taken = folders.filter((folder) => existsSync(folder) && !isWritable(folder, folder !== 'node_modules'))
  endWith(folderTrouble({ closed, taken }))
}

/** Runs a command where the person sees it, and ends this process when it fails. */
export function run(command, args, options = {}) {
  const { status } = spawnSync(command, args, { stdio: 'inherit', ...options })
  if (status !== 0) process.exit(status ?? 1)
}

/** Runs a program of a package, by its file: no shell stumbles over spaces then. */
export const runPackage = (file, ...words) => run(process.execPath, [join('node_modules', file), ...words])

const npm = (...words) => {
  const stdio = ['ignore', 'ignore', 'pipe']
  return spawnSync('npm', [...words, '--loglevel=error'], { stdio, encoding: 'utf8', shell: isWindows })
}

/** Installs the packages that the lock file names, unless they are there already. */
export function installPackages() {
  const stamp = join('node_modules', '.lumiq-installed')
  // Some packages bring another program for each system, and none for a Node that they don't run on.
  const [major] = process.versions.node.split('.')
  const wanted = createHash('sha256')
    .update(readFileSync('package-lock.json'))
    .update([process.platform, process.arch, major].join())
    .digest('hex')
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === wanted) return
  const isOffline = isWithoutNetwork(npm('ping', '--fetch-retries=0').stderr)
  if (isOffline && existsSync(stamp)) {
    // Installing begins with removing them.
    console.log('The packages should be renewed, but there is no network: going on with those that are here.')
    return
  }
  console.log('Installing packages …')
  const { status, stderr } = npm('ci', '--no-audit', '--no-fund', isOffline ? '--offline' : '--prefer-offline')
  if (status !== 0) endWith(installTrouble(stderr) ?? `npm could not install the packages.\n${stderr}`)
  writeFileSync(stamp, wanted)
}

/** Runs a Vite build with these options. */
export function bundle(...words) {
  const vite = join('node_modules', 'vite/bin/vite.js')
  const { status, stderr } = spawnSync(process.execPath, [vite, 'build', '--logLevel', 'warn', ...words], {
    stdio: ['ignore', 'ignore', 'pipe'],
    encoding: 'utf8',
  })
  const [, other] = /another Vite build process.*PID (\d+)/.exec(stderr) ?? []
  if (other) console.error(`Process ${other} is building Lumiq in this folder: wait until it is done, then try again.`)
  else process.stderr.write(stderr)
  if (status !== 0) process.exit(status ?? 1)
}

/** Where tests and measures build: an app that runs beside them stays as it is. */
export const TESTED = 'dist/tested'

/** Builds the app and its cloud. */
export function build(folder = 'dist') {
  bundle('--outDir', `${folder}/app`)
  bundle('--outDir', `${folder}/cloud`, '--ssr', 'cloud/main.ts')
}
