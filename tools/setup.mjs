// Shared by the scripts here. It runs before any package is installed, so it uses none.
import { spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const root = join(dirname(fileURLToPath(import.meta.url)), '..')
process.chdir(root)

/** Where the cloud keeps its world. */
export const cloudFolder = process.env.CLOUD_FOLDER ?? '.local'

const [major, minor] = process.versions.node.split('.').map(Number)
if (major < 20 || (major === 20 && minor < 19)) {
  console.error(`Lumiq needs Node.js 20.19 or newer; this is ${process.versions.node}.`)
  process.exit(1)
}

/** Runs a command where the person sees it, and ends this process when it fails. */
export function run(command, args, options = {}) {
  const result = spawnSync(command, args, { stdio: 'inherit', shell: process.platform === 'win32', ...options })
  if (result.status !== 0) process.exit(result.status ?? 1)
}

/** Installs the packages that the lock file names, unless they are there already. */
export function installPackages() {
  const stamp = join(root, 'node_modules', '.lumiq-installed')
  const wanted = createHash('sha256').update(readFileSync('package-lock.json')).digest('hex')
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === wanted) return
  console.log('Installing packages …')
  run('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'])
  writeFileSync(stamp, wanted)
}

/** Runs a Vite build with these options. */
export function bundle(...words) {
  const { status, stderr } = spawnSync('npx', ['vite', 'build', '--logLevel', 'warn', ...words], {
    stdio: ['ignore', 'ignore', 'pipe'],
    encoding: 'utf8',
    shell: process.platform === 'win32',
  })
  const [, other] = /another Vite build process.*PID (\d+)/.exec(stderr) ?? []
  if (other) console.error(`Process ${other} is building Lumiq in this folder: wait until it is done, then try again.`)
  else process.stderr.write(stderr)
  if (status !== 0) process.exit(status ?? 1)
}

/** Builds the app and its cloud. */
export function build() {
  bundle()
  bundle('--ssr', 'cloud/main.ts')
}
