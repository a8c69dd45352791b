import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { openWorld } from '../cloud/openWorld'

const FILE = 'data.mdb'
const FRESH_MS = 60_000

interface Kept {
  filledAt: number
  content: Buffer
}

// Test files share no modules, but their process.
const shared = process as { newWorld?: Kept }

/** Opens a newly seeded world. Seeding takes longer than most tests: it is done once, and copied. */
export async function openNewWorld(folder: string) {
  const { newWorld } = shared
  // Times in a new world are recent ones. Tests may change the clock, so the copy can be too old, or from the future.
  if (!newWorld || Math.abs(Date.now() - newWorld.filledAt) > FRESH_MS) {
    const filledAt = Date.now()
    await openWorld(folder, { isKept: false }).close()
    shared.newWorld = { filledAt, content: readFileSync(join(folder, FILE)) }
  } else {
    mkdirSync(folder)
    writeFileSync(join(folder, FILE), newWorld.content)
  }
  return openWorld(folder, { isKept: false })
}
