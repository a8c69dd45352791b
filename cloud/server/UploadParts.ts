import { createHash, randomUUID } from 'node:crypto'
import { createReadStream, createWriteStream, existsSync, mkdirSync, renameSync, rmSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { pipeline } from 'node:stream/promises'

/** Parts of large uploads, by the MD5 of the whole file, until all of them are there. */
export class UploadParts {
  constructor(private folder: string) {
    rmSync(folder, { recursive: true, force: true }) // parts of uploads that were given up
  }

  /** Where a part lies; null for one that no file can have. */
  pathOf(digest: string, number: number): string | null {
    const isPart = /^[0-9a-f]{32}$/.test(digest) && Number.isInteger(number) && number >= 1 && number <= MOST_PARTS
    return isPart ? join(this.folder, digest, String(number)) : null
  }

  /** Makes the file out of its parts. The answer names those that are missing; none: the file is there. */
  async join(path: string, digest: string, count: number): Promise<number[]> {
    if (await hasDigest(path, digest)) return []
    const numbers = Array.from({ length: count }, (_, at) => at + 1)
    const paths = numbers.map((number) => this.pathOf(digest, number)!)
    const missing = numbers.filter((_, at) => !existsSync(paths[at]!))
    if (missing.length > 0) return missing
    const isRight = await writeWhole(path, readAll(paths), digest)
    rmSync(join(this.folder, digest), { recursive: true, force: true })
    return isRight ? [] : numbers
  }
}

/**
 * Writes a file that appears under its name once it is complete. With a `digest` (MD5) its content has to match that,
 * which the answer tells, and a file that is there already stays: two files can be made that share a digest.
 */
export async function writeWhole(path: string, content: AsyncIterable<Uint8Array>, digest?: string): Promise<boolean> {
  const arriving = `${path}.${randomUUID()}`
  mkdirSync(dirname(path), { recursive: true })
  const hash = createHash('md5')
  async function* digested(pieces: AsyncIterable<Uint8Array>) {
    for await (const piece of pieces) {
      hash.update(piece)
      yield piece
    }
  }
  try {
    await pipeline(content, digested, createWriteStream(arriving))
    if (digest && hash.digest('hex') !== digest) return false
    if (!digest || !(await hasDigest(path, digest))) renameSync(arriving, path)
    return true
  } finally {
    rmSync(arriving, { force: true })
  }
}

const MOST_PARTS = 10_000

async function* readAll(paths: readonly string[]): AsyncIterable<Uint8Array> {
  for (const path of paths) yield* createReadStream(path)
}

async function hasDigest(path: string, digest: string): Promise<boolean> {
  if (!existsSync(path)) return false
  const hash = createHash('md5')
  for await (const piece of createReadStream(path)) hash.update(piece)
  return hash.digest('hex') === digest
}
