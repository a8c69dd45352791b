// What one process at a time may do in a folder. It is free again once that process has ended, however it dies.
import { mkdirSync, rmSync, statSync } from 'node:fs'
import { connect, createServer } from 'node:net'
import { join, resolve } from 'node:path'

const isWindows = process.platform === 'win32'

/** Two that ask at the same moment both find it free. So long it takes until the later one stands in the place. */
const OVERLAP_MS = 100

/** The path of a socket may have a hundred letters only: each is opened from inside its folder. */
function inside(folder, name, open) {
  const before = process.cwd()
  process.chdir(folder)
  try {
    return open(isWindows ? join('\\\\?\\pipe', resolve(name)) : name)
  } finally {
    process.chdir(before)
  }
}

/** Whether a process holds this name in this folder, which has to be there. */
export const isHeld = (folder, name) =>
  new Promise((tell) => {
    const question = inside(folder, name, connect)
    question.on('connect', () => {
      question.destroy()
      tell(true)
    })
    question.on('error', ({ code }) => tell(code !== 'ENOENT' && code !== 'ECONNREFUSED'))
  })

/** Holds it until this process ends, or the function that it gives is called. Null: another process holds it. */
export async function hold(folder, name) {
  mkdirSync(folder, { recursive: true })
  if (await isHeld(folder, name)) return null
  const place = join(folder, name)
  if (!isWindows) rmSync(place, { force: true }) // of a process that was killed
  const server = createServer((question) => question.destroy())
  const failure = await new Promise((tell) => {
    server.on('listening', () => tell(null))
    server.on('error', ({ code }) => tell(code))
    // Also somebody else on this machine may ask.
    inside(folder, name, (path) => server.listen({ path, readableAll: true, writableAll: true }))
  })
  server.unref()
  const release = () => void server.close()
  if (failure === 'EADDRINUSE') return null
  if (failure || isWindows) return release // some shared folders know no sockets
  const { ino } = statSync(place, { throwIfNoEntry: false }) ?? {}
  await new Promise((over) => setTimeout(over, OVERLAP_MS))
  return statSync(place, { throwIfNoEntry: false })?.ino === ino ? release : null
}

/** The same, once no other process holds it. Says so (`reason`) while it waits. */
export async function holdAfterOthers(folder, name, reason) {
  for (let isFirst = true; ; isFirst = false) {
    const release = await hold(folder, name)
    if (release) return release
    if (isFirst) console.log(`${reason}: waiting for it …`)
    await new Promise((soon) => setTimeout(soon, 500))
  }
}
