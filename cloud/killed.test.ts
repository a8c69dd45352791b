/*
 * Checks that a confirmed request survives a sudden end of the process. The cloud is built and run
 * as a child process on a temporary folder, gets many feedbacks at once and is killed while they
 * come in. A second process then opens the same folder, and what it lists is compared with what
 * the first had confirmed.
 */
import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { build } from 'vite'
import { expect, onTestFinished, test } from 'vitest'
import { requestLogin } from '../src/account/accountApi'
import { postFeedback } from '../src/account/feedback/feedbackApi'
import { AppRequest } from '../src/net/AppRequest'
import { startTestCloud } from '../testing/startTestCloud'
import { EVERYONES_CODE } from './people/account'
import { numbersToTry } from './people/seededPeople'

// Beside the packages that it needs.
const BUILT = join(import.meta.dirname, '../.vite/killed')

/**
 * Port 0 lets the system pick a free one, which the child reports through process.send. That needs
 * the ipc channel given to spawn.
 */
const program = (folder: string) => `
  import { serve } from '@hono/node-server'
  import { openCloud } from '${pathToFileURL(BUILT)}/main.js'
  const { site } = openCloud(${JSON.stringify(folder)})
  serve({ fetch: site.fetch, port: 0 }, ({ port }) => process.send(port))`

test('a cloud that is killed has kept all that it confirmed', async () => {
  const { user } = await startTestCloud()
  await build({ build: { ssr: 'cloud/main.ts', outDir: BUILT }, logLevel: 'silent' })
  const folder = mkdtempSync(join(tmpdir(), 'lumiq-'))
  let running: ChildProcess | undefined
  const kill = async () => {
    // Listens before the signal is sent, so the exit can't be missed.
    const killed = once(running!, 'exit')
    running!.kill('SIGKILL')
    await killed
  }
  onTestFinished(async () => {
    await kill()
    rmSync(folder, { recursive: true })
  })
  async function start() {
    running = spawn(process.execPath, ['--input-type=module', '-e', program(folder)], {
      stdio: ['ignore', 'inherit', 'inherit', 'ipc'],
    })
    const [port] = await once(running, 'message')
    return `http://localhost:${port}`
  }

  AppRequest.init({ baseURL: await start(), timeout: 10_000 })
  user.setToken((await requestLogin('phone', { identifier: numbersToTry.livedIn, verifyCode: EVERYONES_CODE })).data!)
  const confirmed: string[] = []
  // Nothing is awaited here, so the 40 requests overlap. The full stop ends each number: without
  // it "feedback 1" would also be found inside "feedback 12".
  const all = Array.from({ length: 40 }, async (_, at) => {
    const answer = await postFeedback({ optionId: 1, content: `feedback ${at}.`, media: [] })
    if (answer.isSuccess) confirmed.push(`feedback ${at}.`)
  })
  // Looks every millisecond and goes on at the sixth confirmation, to strike while others may
  // still be under way.
  await expect.poll(() => confirmed.length, { interval: 1 }).toBeGreaterThan(5)
  await kill()
  const origin = await start()
  user.clearSession()
  await Promise.all(all)

  const key = readFileSync(join(folder, 'command.key'), 'utf8')
  const command = { method: 'POST', headers: { Authorization: key }, body: '["feedback"]' }
  const kept = await (await fetch(`${origin}/command`, command)).text()
  // Checks one direction only: a feedback may have been kept though its confirmation got lost.
  expect(confirmed.filter((text) => !kept.includes(text))).toEqual([])
})
