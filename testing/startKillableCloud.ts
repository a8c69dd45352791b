import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { build } from 'vite'
import { onTestFinished } from 'vitest'
import { openWorld } from '../cloud/openWorld'
import type { World } from '../cloud/World'
import { openProxy } from './openProxy'

/** Loads all code first, and opens the world when it is told to: so a new cloud takes over quickly. */
const SCRIPT = `
const { openCloud } = await import(process.env.CODE)
const { serve } = await import(process.env.TOOLS)
process.once('message', () =>
  serve(openCloud(process.env.FOLDER)).on('listening', function () { process.send(this.address().port) }))`

/** A cloud in a process of its own that can be killed at any moment, behind a proxy that can cut its connections. */
export async function startKillableCloud<T>(prepare: (world: World) => T) {
  const folder = mkdtempSync(join(tmpdir(), 'lumiq-'))
  const code = resolve('.vite', `cloud-${process.pid}`) // from there it finds its packages
  await build({ logLevel: 'error', build: { ssr: 'cloud/main.ts', outDir: code } })
  const world = openWorld(join(folder, 'world'))
  const prepared = world.step(() => prepare(world)) as T
  await world.close()

  const env = { ...process.env, PORT: '0', FOLDER: folder, CODE: `${code}/main.js`, TOOLS: resolve('tools/serve.mjs') }
  const prepareNext = () =>
    spawn(process.execPath, ['--input-type=module', '-e', SCRIPT], {
      env,
      stdio: ['ignore', 'inherit', 'inherit', 'ipc'],
    })
  async function end(child: ChildProcess) {
    child.kill('SIGKILL')
    await once(child, 'exit')
  }
  // The next process is started ahead: loading its code takes longer than what is tested.
  let next = prepareNext()
  async function start() {
    const child = next
    next = prepareNext()
    child.send('open')
    const [port] = await once(child, 'message')
    return { port: Number(port), end: () => end(child) }
  }
  let cloud = await start()

  const proxy = await openProxy(() => cloud.port)
  onTestFinished(async () => {
    proxy.close()
    await Promise.all([cloud.end(), end(next)])
    for (const left of [folder, code]) rmSync(left, { recursive: true, force: true })
  })
  return {
    ...prepared,
    url: proxy.url,
    cut: proxy.cut,
    /** Kills the cloud and starts the next. `meanwhile` gets the world as it is on disk. */
    async kill(meanwhile?: (world: World) => void) {
      await cloud.end()
      if (meanwhile) {
        const left = openWorld(join(folder, 'world'))
        try {
          meanwhile(left)
        } finally {
          await left.close()
        }
      }
      cloud = await start()
    },
  }
}
