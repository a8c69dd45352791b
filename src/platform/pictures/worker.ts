/// Keeps pictures in the browser's cache storage, and the index of them in SQLite.
import startSqlite from '@sqlite.org/sqlite-wasm'
import { lifetimeOf } from './lifetimeOf'
import { PictureIndex } from './PictureIndex'

const KEPT_BETWEEN_CLEANUPS = 50
/** The others wait behind it. */
const LIMIT_MS = 30_000

let index: PictureIndex
let pictures: Cache
let keptSinceStart = 0
let queue: Promise<unknown> = Promise.resolve()

/** What the page can ask for. Failures are answered with null. */
const asks = {
  async open(name: string) {
    index = await openIndex(name)
    pictures = await caches.open(name)
    await cleanUp()
    return index.all()
  },

  // One after another, so that they don't slow down what the person waits for.
  keep(address: string) {
    const turn = queue.then(() => fetchAndKeep(address))
    queue = turn.catch(() => {})
    return turn
  },

  noteUses: async (uses: ReadonlyMap<string, number>) => index.noteUses(uses),
  forget: (address: string) => remove(address),
}
export type Asks = typeof asks

async function openIndex(name: string) {
  const sqlite = await startSqlite()
  const pool = await sqlite.installOpfsSAHPoolVfs({ directory: name, preserveOnInitFailure: true })
  const database = new pool.OpfsSAHPoolDb('/index.db')
  try {
    // A broken index only means that pictures load again: so don't wait for the disk.
    database.exec('PRAGMA journal_mode = truncate; PRAGMA synchronous = off')
    const opened = new PictureIndex(database)
    opened.outdated()
    return opened
  } catch (error) {
    // The next start begins anew.
    database.close()
    await Promise.all([pool.removeVfs(), caches.delete(name)])
    throw error
  }
}

async function fetchAndKeep(address: string): Promise<number | null> {
  // It has just been shown, so this comes from the browser's own cache.
  const answer = await fetch(address, { cache: 'force-cache', signal: AbortSignal.timeout(LIMIT_MS) })
  const lastsMs = lifetimeOf(answer)
  if (!lastsMs) return null
  const picture = await answer.blob()
  const expiresAt = Date.now() + lastsMs
  // Into the index first: a picture that is not in it would never be deleted.
  index.add(address, picture.size, expiresAt)
  await pictures.put(address, new Response(picture))
  if (++keptSinceStart % KEPT_BETWEEN_CLEANUPS === 0) await cleanUp()
  return expiresAt
}

async function cleanUp() {
  for (const address of index.outdated()) await remove(address)
}

async function remove(address: string) {
  await pictures.delete(address)
  index.remove(address)
}

addEventListener('message', async ({ data: { id, ask, value } }) => {
  const answer = await asks[ask as keyof Asks](value as never).catch(() => null)
  postMessage({ id, answer })
})
