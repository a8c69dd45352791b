// One Lumiq at a time runs in a world: two would not hear each other, and one could erase what the other writes.
import { existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { connect, createServer } from 'node:net'
import { join, resolve } from 'node:path'
import { cloudFolder, root } from './setup.mjs'

const ADDRESS = join(cloudFolder, 'address')

/** Whoever runs in a world listens here. That ends with the process, however it dies. */
const SOCKET = process.platform === 'win32' ? join('\\\\?\\pipe', resolve(cloudFolder), 'running') : 'running'

/** The path of a socket may have a hundred letters only: each is opened from inside its folder. */
function inWorld(open) {
  process.chdir(cloudFolder)
  try {
    return open()
  } finally {
    process.chdir(root)
  }
}

/** Whether a process runs in the world of this folder, on whatever port. */
export const isRunning = () =>
  new Promise((tell) => {
    if (!existsSync(cloudFolder)) return tell(false)
    const question = inWorld(() => connect(SOCKET))
    question.on('connect', () => {
      question.destroy()
      tell(true)
    })
    question.on('error', ({ code }) => tell(code !== 'ENOENT' && code !== 'ECONNREFUSED'))
  })

/** Holds the world until this process ends. Ask before whether it is free. */
export const holdWorld = () =>
  new Promise((go) => {
    mkdirSync(cloudFolder, { recursive: true })
    rmSync(ADDRESS, { force: true })
    if (process.platform !== 'win32') rmSync(join(cloudFolder, SOCKET), { force: true }) // of a process that was killed
    const server = createServer((question) => question.destroy())
    server.on('listening', go)
    server.on('error', go) // some shared folders know no sockets
    // Also somebody else on this machine may ask.
    inWorld(() => server.listen({ path: SOCKET, readableAll: true, writableAll: true }))
    server.unref()
  })

export const noteAddress = (address) => writeFileSync(ADDRESS, address)

/** Where the running Lumiq can be opened; empty while it is still being started. */
export const readAddress = () => (existsSync(ADDRESS) ? readFileSync(ADDRESS, 'utf8') : '')
