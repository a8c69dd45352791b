import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { pathToFileURL } from 'node:url'
import { build } from 'vite'
import { onTestFinished } from 'vitest'
import { openWorld } from '../cloud/openWorld'
import type { World } from '../cloud/World'
import { openProxy } from './openProxy'

/** Loads all code first, and opens the world when it is told to: so a new cloud takes over quickly. */
const SCRIPT = `
const { openCloud } = await import(process.env.CODE)
const { serve } = await import(process.env.TOOLS)
process.once('message', async () => process.send(await serve(() => openCloud(process.env.FOLDER))))`

/** A cloud in a process of its own that can be killed at any moment, behind a proxy that can cut its connections. */
export async function startKillableCloud<T>(prepare: (world: World) => T) {
  const folder = mkdtempSync(join(tmpdir(), 'lumiq-'))
  const code = resolve('.vite', `cloud-${process.pid}`) // from there it finds its packages
  await build({ logLevel: 'error', build: { ssr: 'cloud/main.ts', outDir: code } })
  const world = openWorld(join(folder, 'world'))
  const prepared = world.step(() => prepare(world)) as T
  await world.close()

  const urls = { CODE: `${pathToFileURL(code)}/main.js`, TOOLS: `${pathToFileURL('tools/serve.mjs')}` }
  const env = { ...process.env, PORT: '0', FOLDER: folder, ...urls }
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
  async function kill(meanwhile?: (world: World) => void) {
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
  }

  let troubles = 0
  let callsLeft: number | undefined
  /**
   * Call it at each request: after `calls` of them, or up to three times as many, it cuts the connections, and each third
   * time it kills the cloud.
   */
  async function makeTrouble(calls: number, meanwhile?: (world: World) => void, random = Math.random) {
    callsLeft ??= calls
    if (--callsLeft > 0) return
    callsLeft = calls * (1 + 2 * random())
    if (++troubles % 3 === 0) await kill(meanwhile)
    else proxy.cut()
  }

  return {
    ...prepared,
    url: proxy.url,
    cut: proxy.cut,
    /** Kills the cloud and starts the next. `meanwhile` gets the world as it is on disk. */
    kill,
    makeTrouble,
    countTroubles: () => troubles,
  }
}
