/*
 * Runs a cloud as a child process that a test can kill and start again while its own address stays
 * the same. The cloud's code is built and its world prepared in this process first, and the world
 * is closed before the child opens the folder. Requests go through the road, which asks for the
 * current port by a function, so it finds each new cloud.
 */
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { build } from 'vite'
import { onTestFinished } from 'vitest'
import { openWorld } from '../cloud/openWorld'
import type { World } from '../cloud/World'
import { openRoad } from './openRoad'

/**
 * The port goes to the standard output once the server listens, which also tells the parent that
 * the cloud is ready.
 */
const SCRIPT = `
const { openCloud } = await import(process.env.CODE)
const { serve } = await import(process.env.TOOLS)
serve(openCloud(process.env.FOLDER)).on('listening', function () { console.log(this.address().port) })`

/** A cloud in a process of its own, behind a road that can be cut. Both may end in the middle of anything. */
export async function startMortalCloud<T>(prepare: (world: World) => T) {
  const folder = mkdtempSync(join(tmpdir(), 'lumiq-'))
  const code = resolve('.vite', `cloud-${process.pid}`) // from there it finds its packages
  await build({ logLevel: 'error', build: { ssr: 'cloud/main.ts', outDir: code } })
  const world = openWorld(join(folder, 'world'))
  const prepared = world.step(() => prepare(world)) as T
  await world.close()

  async function start() {
    // With port 0 the system picks a free one, so a new cloud need not wait for the old port.
    const env = {
      ...process.env,
      PORT: '0',
      FOLDER: folder,
      CODE: `${code}/main.js`,
      TOOLS: resolve('tools/serve.mjs'),
    }
    const child = spawn('node', ['--input-type=module', '-e', SCRIPT], { env, stdio: ['ignore', 'pipe', 'inherit'] })
    const [line] = await once(child.stdout, 'data')
    async function end() {
      child.kill('SIGKILL')
      // A signal only asks for the end: the folder may be opened again, or removed, once the
      // process has exited.
      await once(child, 'exit')
    }
    return { port: Number(line), end }
  }
  let cloud = await start()

  const road = await openRoad(() => cloud.port)
  onTestFinished(async () => {
    road.close()
    await cloud.end()
    for (const left of [folder, code]) rmSync(left, { recursive: true, force: true })
  })
  return {
    ...prepared,
    url: road.url,
    cut: road.cut,
    /** `meanwhile` finds the world as it lies on disk. */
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
