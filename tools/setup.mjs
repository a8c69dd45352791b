// Shared by the scripts here. It runs before any package is installed, so it uses none.
import { spawnSync } from 'node:child_process'
import { accessSync, constants, existsSync, readdirSync, statfsSync } from 'node:fs'
import { dirname, join, resolve } from 'node:path'
import { fileURLToPath } from 'node:url'
import { holdAfterOthers } from './hold.mjs'
import { diskTrouble, folderTrouble, nameTrouble, nodeTrouble } from './troubles.mjs'

/** Prints a sentence and ends this process. Without one, all is well. */
export function endWith(trouble) {
  if (!trouble) return
  console.error(trouble)
  process.exit(1)
}

endWith(nodeTrouble(process.versions.node))

export const root = join(dirname(fileURLToPath(import.meta.url)), '..')
process.chdir(root)
endWith(nameTrouble(root))

/** Where the cloud keeps its world. */
export const cloudFolder = process.env.CLOUD_FOLDER ?? '.local'

/** Nothing else tells of rights: files also go while they are looked at, as another window builds or tests here. */
const FORBIDDEN = ['EACCES', 'EPERM', 'EROFS']

/** Whether this person can write there, and into all that lies in it. */
function isWritable(path, isDeep = false) {
  try {
    accessSync(path, constants.W_OK)
    const inside = isDeep ? readdirSync(path, { withFileTypes: true }) : []
    return inside.every((entry) => isWritable(join(path, entry.name), entry.isDirectory()))
  } catch ({ code }) {
    return !FORBIDDEN.includes(code)
  }
}

/** Ends with a sentence where this person can't write these folders, or make those that are missing. */
export function checkFolders(...folders) {
  const parents = folders.filter((folder) => !existsSync(folder)).map((folder) => dirname(resolve(folder)))
  const closed = parents.find((parent) => existsSync(parent) && !isWritable(parent))
  // Of packages there are too many to look at each.
  const taken = folders.filter((folder) => existsSync(folder) && !isWritable(folder, folder !== 'node_modules'))
  endWith(folderTrouble({ closed, taken }))
  const hasPackages = existsSync('node_modules') && readdirSync('node_modules').length > 0
  endWith(diskTrouble(statfsSync(root), hasPackages))
}

/** Runs a command where the person sees it, and ends this process when it fails. */
export function run(command, args, options = {}) {
  const { status } = spawnSync(command, args, { stdio: 'inherit', ...options })
  if (status !== 0) process.exit(status ?? 1)
}

/** Runs a program of a package, by its file: no shell stumbles over spaces then. */
export const runPackage = (file, ...words) => run(process.execPath, [join('node_modules', file), ...words])

/** Runs a Vite build with these options. It lets one build at a time run in a folder: others try until they may. */
export function bundle(...words) {
  const vite = join('node_modules', 'vite/bin/vite.js')
  for (let isFirst = true; ; isFirst = false) {
    const { status, stderr } = spawnSync(process.execPath, [vite, 'build', '--logLevel', 'warn', ...words], {
      stdio: ['ignore', 'ignore', 'pipe'],
      encoding: 'utf8',
    })
    if (!stderr.includes('another Vite build process')) {
      process.stderr.write(stderr)
      if (status !== 0) process.exit(status ?? 1)
      return
    }
    if (isFirst) console.log('Another window builds Lumiq in this folder: waiting for it …')
  }
}

/** Where tests and measures build: an app that runs beside them stays as it is. */
export const TESTED = 'dist/tested'

/** Builds the app and its cloud. */
export function build(folder = 'dist') {
  bundle('--outDir', `${folder}/app`)
  bundle('--outDir', `${folder}/cloud`, '--ssr', 'cloud/main.ts')
}

let isTestedBuilt = false

/** Builds them for tests and measures, once. Others wait until this process ends: they would take its app away. */
export async function buildTested() {
  if (isTestedBuilt) return
  isTestedBuilt = true
  await holdAfterOthers('.vite', 'tested', 'Another window tests or measures in this folder')
  build(TESTED)
}

/** The same, with the pages in which benches reach the inside of the app. */
export async function buildBench() {
  await buildTested()
  bundle('--config', 'tools/bench/kit/vite.config.ts')
}
