import startSqlite from '@sqlite.org/sqlite-wasm'
import { lifetimeOf } from './lifetimeOf'
import { PictureIndex } from './PictureIndex'

const KEPT_BETWEEN_CLEANUPS = 50

let index: PictureIndex
let pictures: Cache
let keptSinceStart = 0
let line: Promise<unknown> = Promise.resolve()

/** What the page can ask. Whatever fails is answered with null: the page does without. */
const asks = {
  async open(name: string) {
    index = await openIndex(name)
    pictures = await caches.open(name)
    await cleanUp()
    return index.all()
  },

  // One after another: they are not to take the way from what the person waits for.
  keep(address: string) {
    const turn = line.then(() => fetchAndKeep(address))
    line = turn.catch(() => {})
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
    // A torn index costs no more than the pictures: it need not wait for the disk at each of them.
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
  // It has just been shown: the browser still has it, and asks nobody.
  const answer = await fetch(address, { cache: 'force-cache' })
  const lastsMs = lifetimeOf(answer)
  if (!lastsMs) return null
  const picture = await answer.blob()
  const expiresAt = Date.now() + lastsMs
  // First noted, then kept: whatever lies here is known, and goes one day.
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
