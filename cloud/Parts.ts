import { createHash, randomUUID } from 'node:crypto'
import { createReadStream, createWriteStream, existsSync, mkdirSync, renameSync, rmSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { pipeline } from 'node:stream/promises'

/** Writes a file that shows once it is whole. */
export async function writeWhole(path: string, content: AsyncIterable<Uint8Array>) {
  const arriving = `${path}.${randomUUID()}`
  mkdirSync(dirname(path), { recursive: true })
  try {
    await pipeline(content, createWriteStream(arriving))
    renameSync(arriving, path)
  } catch (error) {
    rmSync(arriving, { force: true })
    throw error
  }
}

const MOST = 10_000

/** Parts of large files, by the MD5 of the whole, until all of them are there. */
export class Parts {
  constructor(private folder: string) {
    rmSync(folder, { recursive: true, force: true }) // those that nobody came back for
  }

  /** Where a part lies; null for one that no file can have. */
  pathOf(digest: string, number: number): string | null {
    const isPart = /^[0-9a-f]{32}$/.test(digest) && Number.isInteger(number) && number >= 1 && number <= MOST
    return isPart ? join(this.folder, digest, String(number)) : null
  }

  /** Makes the file out of its parts. The answer names those that are missing; none: the file is there. */
  async join(path: string, digest: string, count: number): Promise<number[]> {
    if (existsSync(path) && (await hasDigest(readAll([path]), digest))) return []
    const numbers = Array.from({ length: count }, (_, at) => at + 1)
    const paths = numbers.map((number) => this.pathOf(digest, number)!)
    const missing = numbers.filter((_, at) => !existsSync(paths[at]!))
    if (missing.length > 0) return missing
    const isRight = await hasDigest(readAll(paths), digest)
    if (isRight) await writeWhole(path, readAll(paths))
    rmSync(join(this.folder, digest), { recursive: true, force: true })
    return isRight ? [] : numbers
  }
}

async function* readAll(paths: readonly string[]): AsyncIterable<Uint8Array> {
  for (const path of paths) yield* createReadStream(path)
}

async function hasDigest(content: AsyncIterable<Uint8Array>, digest: string): Promise<boolean> {
  const hash = createHash('md5')
  for await (const piece of content) hash.update(piece)
  return hash.digest('hex') === digest
}
