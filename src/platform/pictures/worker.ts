import startSqlite from '@sqlite.org/sqlite-wasm'
import { lifetimeOf } from './lifetimeOf'
import { PictureIndex } from './PictureIndex'

const KEPT_BETWEEN_CLEANUPS = 50
const QUIET_MS = 1000

let index: PictureIndex
let files: FileSystemDirectoryHandle
let keptSinceStart = 0
let saving: ReturnType<typeof setTimeout>
let line: Promise<unknown> = Promise.resolve()

// One after another: they are not to take the way from what the person waits for.
function inLine<T>(run: () => Promise<T>): Promise<T> {
  const turn = line.then(run)
  line = turn.catch(() => {})
  return turn
}

/** What the page can ask. Whatever fails is answered with null: the page does without. */
const asks = {
  async open(folder: string) {
    const root = await navigator.storage.getDirectory()
    const own = await root.getDirectoryHandle(folder, { create: true })
    files = await own.getDirectoryHandle('files', { create: true })
    index = await openIndex(`${folder}/index`)
    void inLine(removeLostFiles)
    return index.addresses()
  },

  async read(address: string) {
    clearTimeout(saving)
    saving = setTimeout(() => index.saveUses(), QUIET_MS)
    const kept = index.use(address)
    if (!kept) return null
    const file = await (await files.getFileHandle(kept.file)).getFile()
    return file.slice(0, file.size, kept.kind)
  },

  keep: (address: string) => inLine(() => fetchAndKeep(address)),
  forget: async (address: string) => index.remove(address),
}
export type Asks = typeof asks

async function openIndex(directory: string) {
  const sqlite = await startSqlite()
  const pool = await sqlite.installOpfsSAHPoolVfs({ directory, preserveOnInitFailure: true })
  const database = new pool.OpfsSAHPoolDb('/pictures.db')
  try {
    // A torn index costs no more than the pictures: it need not wait for the disk at each of them.
    database.exec('PRAGMA journal_mode = truncate; PRAGMA synchronous = off')
    const opened = new PictureIndex(database)
    opened.cleanUp()
    return opened
  } catch (error) {
    // The next start begins a new one.
    database.close()
    await pool.removeVfs()
    throw error
  }
}

async function fetchAndKeep(address: string): Promise<boolean> {
  // It has just been shown: the browser still has it, and asks nobody.
  const answer = await fetch(address, { cache: 'force-cache' })
  const lastsMs = lifetimeOf(answer)
  if (!lastsMs) return false
  const name = crypto.randomUUID()
  const handle = await files.getFileHandle(name, { create: true })
  await answer.body!.pipeTo(await handle.createWritable())
  const { size } = await handle.getFile()
  index.add(address, { file: name, kind: answer.headers.get('Content-Type') ?? '', size }, lastsMs)
  if (++keptSinceStart % KEPT_BETWEEN_CLEANUPS === 0) {
    index.cleanUp()
    await removeLostFiles()
  }
  return true
}

/** Deletes each file that the index does not know, or knows no longer. */
async function removeLostFiles() {
  const known = new Set(index.files())
  const lost: string[] = []
  for await (const name of files.keys()) if (!known.has(name)) lost.push(name)
  for (const name of lost) await files.removeEntry(name)
}

addEventListener('message', async ({ data: { id, ask, value } }) => {
  const answer = await asks[ask as keyof Asks](value).catch(() => null)
  postMessage({ id, answer })
})
