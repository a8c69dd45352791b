/*
 * Runs the installer in throwaway projects, as a process apart, and judges it by exit status,
 * output and what then lies in `node_modules`. `makeProject` must come first: it packs one package
 * and writes a lock file that names it, and `install` then works in that folder. The last test
 * starts no process: it asks `neededPackages` about a made-up lock file on two machines.
 */
import { spawnSync } from 'node:child_process'
import { cpSync, existsSync, mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import { neededPackages } from './packages.mjs'

/** What npm keeps lies in the project as well: whoever runs the tests may have no home. */
const npm = (folder: string, ...words: string[]) =>
  spawnSync('npm', [...words, '--cache=.npm'], { cwd: folder, shell: process.platform === 'win32' })

/**
 * A project of its own with the tools of this one. What builds it lies beside it, so no network is needed. It asks for
 * another Node, and its script fails.
 */
function makeProject() {
  const folder = mkdtempSync(join(tmpdir(), 'lumiq-'))
  onTestFinished(() => rmSync(folder, { recursive: true }))
  // `setup.mjs` changes to the folder above its own file, so the copied tools install here and
  // leave this project's packages alone.
  cpSync('tools', join(folder, 'tools'), { recursive: true })
  mkdirSync(join(folder, 'builder'))
  const write = (path: string, content: object) => writeFileSync(join(folder, path), JSON.stringify(content))
  const app = { name: 'app', version: '1.0.0', devDependencies: { builder: 'file:builder-1.0.0.tgz' } }
  write('package.json', app)
  const builder = { version: '1.0.0', engines: { node: '>=99' } }
  // With `engine-strict` npm would refuse this package, and running its script would end the
  // installation, so it passes only if the installer overrules both.
  write('builder/package.json', { name: 'builder', ...builder, scripts: { install: 'exit 1' } })
  npm(folder, 'pack', './builder')
  const packed = { ...builder, resolved: 'file:builder-1.0.0.tgz', dev: true, hasInstallScript: true }
  write('package-lock.json', { lockfileVersion: 3, packages: { '': app, 'node_modules/builder': packed } })
  return folder
}

function install(folder: string, env = process.env) {
  const code = 'await (await import("./tools/packages.mjs")).installPackages()'
  return spawnSync('node', ['--input-type=module', '-e', code], { cwd: folder, env, encoding: 'utf8' })
}

test('what builds the app is installed whatever the environment says, and again where it is missing', () => {
  const folder = makeProject()
  const builder = join(folder, 'node_modules/builder')
  // Omitting `dev` would leave out the builder. The cache is a file, so where npm fails over it,
  // the installer must get through with its second try in `.vite/npm`.
  const env = {
    ...process.env,
    NODE_ENV: 'production',
    npm_config_omit: 'dev',
    npm_config_engine_strict: 'true',
    npm_config_cache: join(folder, 'package.json'), // where npm can write nothing
  }

  expect(install(folder, env)).toMatchObject({ status: 0, stdout: 'Installing packages …\n', stderr: '' })
  expect(existsSync(builder)).toBe(true)
  // Nothing is missing now, so `installPackages` returns before it prints or calls npm.
  expect(install(folder, env)).toMatchObject({ status: 0, stdout: '' })
  // npm's own notes still list the builder. `readInstalled` checks that the folders exist, and so
  // doesn't trust them.
  rmSync(builder, { recursive: true }) // as `npm install --omit=dev` does
  expect(install(folder, env)).toMatchObject({ status: 0, stdout: 'Installing packages …\n' })
  expect(existsSync(builder)).toBe(true)
})

test('what somebody has installed with npm itself is not installed again', () => {
  const folder = makeProject()
  // Without `--ignore-scripts` the builder's `exit 1` would fail this installation.
  npm(folder, 'ci', '--ignore-scripts')
  expect(install(folder)).toMatchObject({ status: 0, stdout: '', stderr: '' })
})

test('a package is needed unless it is for another machine', () => {
  const packages = {
    '': {},
    'node_modules/vite': { dev: true },
    'node_modules/vite-linux': { optional: true, os: ['linux'], cpu: ['x64'], libc: ['glibc'] },
    'node_modules/vite-alpine': { optional: true, os: ['linux'], cpu: ['x64'], libc: ['musl'] },
    'node_modules/vite-mac': { optional: true, os: ['darwin'], cpu: ['x64'] },
    'node_modules/vite-wasm': { optional: true, cpu: ['wasm32'] },
    'node_modules/fsevents': { optional: true, os: ['darwin'] },
    'node_modules/only-for-wasm': { optional: true },
  }
  const neededOn = (os: string, libc: string) =>
    neededPackages(packages, { os: os as NodeJS.Platform, cpu: 'x64', libc }).map((path) => path.split('/')[1])
  // `vite-linux` wants glibc, and `only-for-wasm` names neither system nor processor, so nothing
  // requires it though it is optional everywhere. The project itself, under the empty path, is
  // dropped too.
  expect(neededOn('linux', 'musl')).toEqual(['vite', 'vite-alpine'])
  expect(neededOn('darwin', '')).toEqual(['vite', 'vite-mac', 'fsevents'])
})
