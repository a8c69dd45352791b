/*
 * Tests what separate processes do to each other in one folder: who may hold a world, who waits
 * for a build, and what a person without rights is told. Each world is a temporary folder handed
 * over in `CLOUD_FOLDER`, and the processes are judged by exit status and output. The build test
 * also writes its lock into this project's `.vite`, and removes it at the end.
 */
import { spawn, spawnSync } from 'node:child_process'
import { once } from 'node:events'
import { chmodSync, mkdirSync, mkdtempSync, readdirSync, rmSync, symlinkSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'

const claim = ['--input-type=module', '-e', 'await import("./tools/claimWorld.mjs"); console.log("claimed")']
/**
 * Port 0 lets the system choose a free one, so a refusal can't come from a port in use.
 */
const envFor = (folder: string) => ({ ...process.env, CLOUD_FOLDER: folder, PORT: '0' })
const startIn = (folder: string, ...words: string[]) =>
  spawnSync('node', words, { env: envFor(folder), encoding: 'utf8' })

// The folder's name takes 12 × 12 = 144 bytes in UTF-8, and has spaces and a percent sign that a
// path must survive.
test('nothing erases a world in which Lumiq runs, on whatever port, and a killed one leaves it free', async () => {
  // Longer than the path of a socket may be.
  const folder = join(mkdtempSync(join(tmpdir(), 'lumiq-')), '我的 100% '.repeat(12))
  mkdirSync(join(folder, 'world'), { recursive: true })
  writeFileSync(join(folder, 'world/data.mdb'), 'people')
  onTestFinished(() => rmSync(join(folder, '..'), { recursive: true }))
  const env = envFor(folder)
  const start = (...words: string[]) => startIn(folder, ...words)
  // The timer keeps the process alive after its claim, so it holds the world until it is killed.
  const stay = [...claim.slice(0, 2), `${claim[2]}; setInterval(() => {}, 1000)`]

  const running = spawn('node', stay, { env })
  // Its output tells that the claim is made; starting the next one sooner would be a race.
  await once(running.stdout, 'data')
  expect(start('tools/start.mjs', '--fresh')).toMatchObject({ status: 1, stderr: expect.stringContaining('already') })
  expect(readdirSync(join(folder, 'world'))).toEqual(['data.mdb'])

  // SIGKILL leaves the process no chance to clean up, so the claim has to end with the process
  // itself.
  running.kill('SIGKILL')
  await once(running, 'exit')
  expect(start(...claim)).toMatchObject({ status: 0, stdout: 'claimed\n' })

  const together = Array.from({ length: 4 }, () => spawn('node', stay, { env }))
  onTestFinished(() => together.forEach((one) => void one.kill('SIGKILL')))
  // Whoever prints has claimed the world, and whoever exits first was refused: of four, one `true`
  // must remain.
  const claimed = await Promise.all(
    together.map((one) =>
      Promise.race([once(one.stdout, 'data').then(() => true), once(one, 'exit').then(() => false)]),
    ),
  )
  expect(claimed.filter(Boolean)).toHaveLength(1)
})

test('a file that is gone when it is looked at is not taken for somebody else’s', () => {
  const folder = mkdtempSync(join(tmpdir(), 'lumiq-'))
  onTestFinished(() => rmSync(folder, { recursive: true }))
  // Looking through this link fails with ENOENT, which `isWritable` doesn't count among the codes
  // for missing rights.
  symlinkSync(join(folder, 'gone'), join(folder, 'link'), 'junction')
  expect(startIn(folder, ...claim)).toMatchObject({ status: 0, stderr: '' })
})

test('a build waits for another one in the same folder', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'lumiq-'))
  const other = '.vite/lock/other.json' // as Vite notes a build
  onTestFinished(() => [folder, other].forEach((path) => void rmSync(path, { recursive: true, force: true })))
  mkdirSync('.vite/lock', { recursive: true })
  const about = { root: process.cwd(), configFile: resolve('vite.config.ts'), mode: 'production' }
  // The process noted here is this test, which is alive for as long as the build has to wait.
  writeFileSync(other, JSON.stringify({ command: 'build', pid: process.pid, ...about }))
  const code = `(await import('./tools/setup.mjs')).bundle('--outDir', ${JSON.stringify(folder)}, '--ssr', 'cloud/time.ts')`
  const building = spawn('node', ['--input-type=module', '-e', code])
  const end = once(building, 'exit')
  // Racing against the exit keeps this from hanging: a build that didn't wait would give `[0,
  // null]`, as text `0,`, and fail here.
  expect(String(await Promise.race([once(building.stdout, 'data'), end]))).toContain('waiting')
  rmSync(other)
  expect(await end).toEqual([0, null])
  expect(readdirSync(folder)).toEqual(['time.js'])
})

/** Nothing is closed to root, unless they give up their rights first. */
function startWithoutRights(folder: string, ...words: string[]) {
  // Windows has no `getuid`, so there it counts as not root and starts `node` directly.
  const isRoot = process.getuid?.() === 0
  const [program = '', ...rest] = isRoot ? ['setpriv', '--bounding-set=-all', '--inh-caps=-all', 'node'] : ['node']
  return spawnSync(program, [...rest, ...words], { env: envFor(folder), encoding: 'utf8' })
}

function closedFolder() {
  const folder = mkdtempSync(join(tmpdir(), 'lumiq-'))
  chmodSync(folder, 0)
  return folder
}

/** Windows knows no such folders, and some containers let root give up nothing. */
function isAnyClosed() {
  const folder = closedFolder()
  const { status } = startWithoutRights(folder, '-e', 'fs.readdirSync(process.env.CLOUD_FOLDER)')
  rmSync(folder, { recursive: true })
  // An uncaught error ends `node` with 1. Where the folder can be read after all the status is 0,
  // and the test below is skipped.
  return status === 1
}

test.runIf(isAnyClosed())('a world that may not be looked into is named', () => {
  const folder = closedFolder()
  onTestFinished(() => rmSync(folder, { recursive: true }))
  for (const words of [claim, ['tools/cloud.mjs', 'people']]) {
    // The anchor demands that the sentence comes first, with no stack trace before it.
    const stderr = expect.stringMatching(/^You can't write/)
    expect(startWithoutRights(folder, ...words)).toMatchObject({ status: 1, stderr })
  }
})
