// One Lumiq at a time runs in a world: two would not hear each other, and one could erase what the other writes.
import { existsSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { hold, isHeld } from './hold.mjs'
import { checkFolders, cloudFolder } from './setup.mjs'

const ADDRESS = join(cloudFolder, 'address')
const NAME = 'running'

/** Whether a process runs in the world of this folder, on whatever port. */
export async function isRunning() {
  if (!existsSync(cloudFolder)) return false
  try {
    return await isHeld(cloudFolder, NAME)
  } catch (error) {
    checkFolders(cloudFolder) // somebody else's may be closed even to a look
    throw error
  }
}

/** Holds the world until this process ends. False: another one was quicker. */
export async function holdWorld() {
  if (await isRunning()) return false
  rmSync(ADDRESS, { force: true }) // of a process that was killed
  return (await hold(cloudFolder, NAME)) !== null
}

export const noteAddress = (address) => writeFileSync(ADDRESS, address)

/** Where the running Lumiq can be opened; empty while it is still being started. */
export const readAddress = () => (existsSync(ADDRESS) ? readFileSync(ADDRESS, 'utf8') : '')
