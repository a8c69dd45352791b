// What one process at a time may do in a folder. It is free again once that process has ended, however it dies.
import { randomUUID } from 'node:crypto'
import { mkdirSync, readdirSync, renameSync, rmSync } from 'node:fs'
import { connect, createServer } from 'node:net'
import { join, resolve } from 'node:path'

const isWindows = process.platform === 'win32'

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
  // Whoever asks stands beside the place first, where others who ask at the same moment see it.
  const own = isWindows ? name : `${name}.${randomUUID()}`
  const server = createServer((question) => question.destroy())
  const failure = await new Promise((tell) => {
    server.on('listening', () => tell(null))
    server.on('error', ({ code }) => tell(code))
    // Also somebody else on this machine may ask.
    inside(folder, own, (path) => server.listen({ path, readableAll: true, writableAll: true }))
  })
  server.unref()
  const release = () => void server.close()
  if (failure === 'EADDRINUSE') return null
  if (failure || isWindows) return release // some shared folders know no sockets
  if ((await isFirst(folder, name, own)) && !(await isHeld(folder, name))) {
    renameSync(join(folder, own), join(folder, name)) // in place of one that was killed
    return release
  }
  release()
  rmSync(join(folder, own), { force: true })
  return null
}

/** Of those who ask at the same moment the first by name goes on, once the others have given up. */
async function isFirst(folder, name, own) {
  while (true) {
    const others = readdirSync(folder).filter((one) => one.startsWith(`${name}.`) && one !== own)
    const areThere = await Promise.all(others.map((one) => isHeld(folder, one)))
    const there = others.filter((_, at) => areThere[at])
    if (there.length === 0) return true
    if (there.some((one) => one < own)) return false
    await new Promise((soon) => setTimeout(soon, 10))
  }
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
