/*
 * Starts a headless Firefox with a fresh profile and drives it over a WebSocket with WebDriver
 * BiDi. The order is fixed: the settings are written before the start, the address is read from
 * the browser's error output, and a session is opened before the other commands. All commands go
 * through `ask`, which pairs each answer with its question by number; `run` and `open` build on
 * it.
 */
import { spawn } from 'node:child_process'
import { mkdtempSync, writeFileSync } from 'node:fs'
import { rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { createInterface } from 'node:readline'
import { WebSocket } from 'ws'
import type { Engine, WindowKind } from './Phone'
import { pressing, typing } from './webDriver'
import { end, untilExit } from './webkit'

const SETTINGS = {
  'intl.accept_languages': 'zh-CN, zh',
  'media.navigator.permission.disabled': true,
  'webgl.force-enabled': true,
  'media.navigator.streams.fake': true,
  'permissions.default.desktop-notification': 1,
  // A loudspeaker that nobody hears: where there is none, it plays no sound at all.
  'media.cubeb.force_mock_context': true,
  // Nothing but the app is to be asked for.
  'app.update.enabled': false,
  'datareporting.policy.dataSubmissionEnabled': false,
  'network.captive-portal-service.enabled': false,
  'network.connectivity-service.enabled': false,
  'services.settings.server': 'data:,',
}

export async function openFirefox({ isPrivate }: WindowKind): Promise<Engine> {
  const folder = mkdtempSync(join(tmpdir(), 'firefox-'))
  const settings = { ...SETTINGS, 'browser.privatebrowsing.autostart': !!isPrivate }
  const lines = Object.entries(settings).map(([name, value]) => `user_pref("${name}", ${JSON.stringify(value)});`)
  // Firefox reads `user.js` from the profile as it starts, so the file has to be there before the
  // spawn.
  writeFileSync(join(folder, 'user.js'), lines.join('\n'))
  const browser = untilExit(
    spawn('firefox-esr', ['--headless', '--remote-debugging-port=0', '--profile', folder, 'about:blank'], {
      stdio: ['ignore', 'ignore', 'pipe'],
      env: { ...process.env, HOME: folder, MOZ_WEBGL_FORCE_EGL: '1' }, // without a screen there is no other WebGL
    }),
  )
  // Port 0 lets the browser pick a free port, which it then names in a line on stderr.
  let address = ''
  for await (const line of createInterface(browser.stderr)) {
    address = /BiDi listening on (\S+)/.exec(line)?.[1] ?? ''
    if (address) break
  }
  // Leaving the loop closes the line reader, which pauses the stream. Unless it flows on, the pipe
  // fills up and the browser blocks on its next message.
  browser.stderr.resume()

  const socket = new WebSocket(`${address}/session`)
  await new Promise((open) => socket.once('open', open))
  // The questions still open, by number. Events carry no number and so find no entry here.
  const asked = new Map<number, (answer: any) => void>()
  let last = 0
  socket.on('message', (text) => {
    const answer = JSON.parse(String(text))
    asked.get(answer.id)?.(answer)
  })
  async function ask(method: string, params: object = {}) {
    const id = ++last
    socket.send(JSON.stringify({ id, method, params }))
    // The entry is made in the same turn as the sending, so the answer cannot arrive before it.
    const answer = await new Promise<any>((told) => asked.set(id, told))
    asked.delete(id)
    if (answer.type === 'error') throw new Error(`${method}: ${answer.message}`)
    return answer.result
  }

  await ask('session.new', { capabilities: {} })
  const { context } = (await ask('browsingContext.getTree')).contexts[0]
  await ask('browsingContext.setViewport', { context, viewport: { width: 375, height: 812 } })
  const act = (actions: object[]) => ask('input.performActions', { context, actions })
  const run: Engine['run'] = async (work, ...given) => {
    // The function goes over as source text and sees nothing of its surroundings here. A result of
    // undefined has no JSON, so it becomes 'null' and comes back as null.
    const expression = `Promise.resolve((${work})(...${JSON.stringify(given)})).then((it) => JSON.stringify(it) ?? 'null')`
    const { result, exceptionDetails } = await ask('script.evaluate', {
      expression,
      target: { context },
      awaitPromise: true,
      userActivation: false,
    })
    if (exceptionDetails) throw new Error(exceptionDetails.text)
    return JSON.parse(result.value)
  }

  /** It forgets now and then to say that a page of another site is complete: so the page is asked. */
  async function open(method: string, params: object) {
    // Each document has its own `timeOrigin`. Without the old value, the page being left, which is
    // complete too, would pass for the new one.
    const before = await run(() => performance.timeOrigin)
    await ask(method, { context, wait: 'none', ...params })
    const isThere = () => run((old) => performance.timeOrigin !== old && document.readyState === 'complete', before)
    // Between two documents a script can fail, which counts as not there yet. The loop has no
    // limit of its own.
    while (!(await isThere().catch(() => false))) await new Promise((later) => setTimeout(later, 50))
  }

  return {
    go: (url) => open('browsingContext.navigate', { url }),
    // A step back within one document keeps its `timeOrigin`, so `open` would wait for ever.
    back: () => ask('browsingContext.traverseHistory', { context, delta: -1 }),
    reload: () => open('browsingContext.reload', {}),
    run,
    press: (x, y, ms) => act(pressing(x, y, ms)),
    async giveFile(path) {
      const locator = { type: 'css', value: 'input[type=file]' }
      const { nodes } = await ask('browsingContext.locateNodes', { context, locator })
      await ask('input.setFiles', { context, element: nodes[0], files: [path] })
    },
    type: (text) => act(typing(text)),
    photograph: async () => (await ask('browsingContext.captureScreenshot', { context })).data,
    async close() {
      socket.terminate()
      // The profile can go only after the browser has exited, since it writes there while it runs.
      await end(browser)
      // Its other processes write there for some more seconds on a busy machine.
      await rm(folder, { recursive: true, force: true, maxRetries: 20 })
    },
  }
}
