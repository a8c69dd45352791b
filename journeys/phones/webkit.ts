/*
 * Starts a virtual screen and a WebKitWebDriver on it, and turns the calls of `Engine` into HTTP
 * requests of the WebDriver protocol. The screen comes first, as the driver needs its display
 * number, and then a free port; the session is asked for until the driver answers. `untilExit` and
 * `end` look after the started programs, for the Firefox engine as well.
 */
import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdtempSync } from 'node:fs'
import { rm } from 'node:fs/promises'
import { createServer } from 'node:net'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { forgetNewer } from './forgetNewer'
import type { Engine, WindowKind } from './Phone'
import { pressing, typing } from './webDriver'

/** The engine of all iPhones, in a window of their size: `window.py`. */
export async function openWebKit({ isPrivate }: WindowKind): Promise<Engine> {
  const folder = mkdtempSync(join(tmpdir(), 'webkit-'))
  const screen = untilExit(
    spawn('Xvfb', ['-displayfd', '3', '-screen', '0', '375x812x24'], { stdio: ['ignore', 'ignore', 'ignore', 'pipe'] }),
  )
  // Xvfb picks a free display itself and writes its number to descriptor 3 once it is ready.
  const [display] = await once(screen.stdio[3]!, 'data')
  const port = await freePort()
  // `DATA` is set only for a window that is not private; `FIRST` holds the script that removes
  // newer features.
  const driver = untilExit(
    spawn('WebKitWebDriver', [`--port=${port}`], {
      stdio: 'ignore',
      env: {
        ...process.env,
        DISPLAY: `:${String(display).trim()}`,
        FIRST: forgetNewer(),
        ...(!isPrivate && { DATA: folder }),
      },
    }),
  )

  // Once set, it begins with a slash: with '/abc', the path '/url' goes to '/session/abc/url'.
  let session = ''
  async function ask(method: string, path: string, body: object = {}) {
    // `fetch` refuses a body with GET; the other methods send at least an empty object.
    const answer = await fetch(`http://127.0.0.1:${port}/session${session}${path}`, {
      method,
      body: method === 'GET' ? undefined : JSON.stringify(body),
    })
    const { value } = await answer.json()
    if (value?.error) throw new Error(`${value.error}: ${value.message}`)
    return value
  }

  const options = { binary: resolve('journeys/phones/window.py'), args: [] }
  const capabilities = { alwaysMatch: { browserName: 'MiniBrowser', 'webkitgtk:browserOptions': options } }
  // Only a refused connection is tried again. An error that the driver itself reports ends the
  // start at once.
  while (!session) {
    // It listens a moment after its start.
    const opened = await ask('POST', '', { capabilities }).catch((error) => {
      if (error.message !== 'fetch failed') throw error
    })
    if (opened) session = `/${opened.sessionId}`
    else await new Promise((later) => setTimeout(later, 50))
  }
  return {
    go: (url) => ask('POST', '/url', { url }),
    back: () => ask('POST', '/back'),
    reload: () => ask('POST', '/refresh'),
    run: (work, ...args) => ask('POST', '/execute/sync', { script: `return (${work}).apply(null, arguments)`, args }),
    press: (x, y, ms) => ask('POST', '/actions', { actions: pressing(x, y, ms) }),
    async giveFile(path) {
      const field = await ask('POST', '/element', { using: 'css selector', value: 'input[type=file]' })
      // An element comes as an object with a single key, fixed by the protocol, whose value is the
      // id wanted here.
      await ask('POST', `/element/${Object.values(field)[0]}/value`, { text: path })
    },
    type: (text) => ask('POST', '/actions', { actions: typing(text) }),
    photograph: () => ask('GET', '/screenshot'),
    async close() {
      // A session that cannot be closed must not keep the programs from being ended.
      await ask('DELETE', '').catch(() => {})
      await Promise.all([driver, screen].map(end))
      // Its network process may still be writing: the machine empties its temporary folder as well.
      await rm(folder, { recursive: true, force: true, maxRetries: 10 }).catch(() => {})
    },
  }
}

/** A test that runs out of time closes nothing. */
export function untilExit<Program extends ChildProcess>(program: Program) {
  process.once('exit', () => program.kill())
  return program
}

export async function end(program: ChildProcess) {
  // A program that has exited with a code emits no second `exit`, so waiting for one would never
  // end.
  if (program.exitCode !== null) return
  program.kill()
  await once(program, 'exit')
}

/**
 * Port 0 makes the system choose. The server has to be closed before the number is handed on, or
 * the driver could not listen there.
 */
async function freePort(): Promise<number> {
  const server = createServer().listen(0)
  await once(server, 'listening')
  const { port } = server.address() as { port: number }
  server.close()
  await once(server, 'close')
  return port
}
