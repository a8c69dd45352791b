import { mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import { readJson, writeJson } from '../src/models/json'

/** Everything the cloud remembers. Each subject adds its part beside its code, and fills it in a fresh world. */
export interface World {
  /** The newest record's number; each record of the world has its own. */
  lastId: number
}

export const newId = (world: World) => ++world.lastId

const SAVE_AFTER_MS = 300

/** Keeps the world in a file and writes it soon after a change. */
export class WorldFile {
  private timer: ReturnType<typeof setTimeout> | null = null

  constructor(
    private path: string,
    private world: World,
  ) {}

  static read(path: string): Partial<World> | null {
    try {
      return readJson(readFileSync(path, 'utf8')) as Partial<World>
    } catch {
      return null
    }
  }

  changed = () => {
    this.timer ??= setTimeout(this.save, SAVE_AFTER_MS)
  }

  save = () => {
    if (this.timer) clearTimeout(this.timer)
    this.timer = null
    mkdirSync(dirname(this.path), { recursive: true })
    // A crash while writing must not cost the old world.
    writeFileSync(`${this.path}.new`, writeJson(this.world))
    renameSync(`${this.path}.new`, this.path)
  }
}
