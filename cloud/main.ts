import { randomBytes } from 'node:crypto'
import { existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { completeWorld, createCloud, createWorld } from './createCloud'
import { WorldFile } from './World'

export { EVERYONES_CODE } from './account'
export { numbersToTry } from './seededPeople'
export { serveApp } from './serveApp'

const WORLD = 'world.json'
const FILES = 'files'
const KEY = 'command.key'

/** The cloud as `npm start` runs it: its world lies in `folder`, and commands need the key kept there. */
export function openCloud(folder: string, { isFresh = false } = {}) {
  const path = join(folder, WORLD)
  if (isFresh) for (const old of [WORLD, FILES]) rmSync(join(folder, old), { recursive: true, force: true })
  const saved = WorldFile.read(path)
  const world = saved ? completeWorld(saved) : createWorld()
  const file = new WorldFile(path, world)
  const cloud = createCloud(world, {
    folder: join(folder, FILES),
    commandKey: readKey(folder),
    onChange: file.changed,
  })
  return { ...cloud, save: file.save }
}

function readKey(folder: string): string {
  const path = join(folder, KEY)
  if (!existsSync(path)) {
    mkdirSync(folder, { recursive: true })
    writeFileSync(path, randomBytes(24).toString('hex'), { mode: 0o600 })
  }
  return readFileSync(path, 'utf8')
}
