/*
 * Opens the cloud on a folder that keeps its world, its files and the key for commands.
 * `openCloud` first clears or sets aside what is old, then opens the world, builds the cloud on it
 * and starts the clock.
 */
import { randomBytes } from 'node:crypto'
import { existsSync, mkdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { createCloud } from './createCloud'
import { openWorld } from './openWorld'
import { startClock } from './residents/clock'

export { EVERYONES_CODE } from './people/account'
export { numbersToTry } from './people/seededPeople'
export { serveApp } from './server/serveApp'

const WORLD = 'world'
const FILES = 'files'
const KEY = 'command.key'
/** Where the first versions kept their world. */
const OLD_WORLD = 'world.json'

/** The cloud as `npm start` runs it: its world lies in `folder`, and commands need the key kept there. */
export function openCloud(folder: string, { isFresh = false } = {}) {
  // The key is not in this list, so commands keep working with the same one after a fresh start.
  if (isFresh) for (const old of [WORLD, FILES, OLD_WORLD]) rmSync(join(folder, old), { recursive: true, force: true })
  if (existsSync(join(folder, OLD_WORLD))) setAside(join(folder, OLD_WORLD))
  const world = openWorld(join(folder, WORLD))
  const cloud = createCloud(world, { folder: join(folder, FILES), commandKey: readKey(folder) })
  const stopClock = startClock(world)
  const close = async () => {
    // The world closes last, after the clock and the connections that work with it have ended.
    stopClock()
    await cloud.connections.close()
    await world.close()
  }
  return { ...cloud, close }
}

function setAside(old: string) {
  renameSync(old, `${old}.old`)
  console.log(`The world of an older version can't be read any more: a new one begins.\nThe old one lies in ${old}.old`)
}

function readKey(folder: string): string {
  const path = join(folder, KEY)
  if (!existsSync(path)) {
    mkdirSync(folder, { recursive: true })
    // Written only when there is none yet: 48 hex digits, in a file that only its owner may read
    // or write.
    writeFileSync(path, randomBytes(24).toString('hex'), { mode: 0o600 })
  }
  return readFileSync(path, 'utf8')
}
