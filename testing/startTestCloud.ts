import 'fake-indexeddb/auto'
import { mkdtempSync, rmSync } from 'node:fs'
import type { Server } from 'node:http'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { serve } from '@hono/node-server'
import { IDBFactory } from 'fake-indexeddb'
import { onTestFinished, vi } from 'vitest'
import { createCloud } from '../cloud/createCloud'
import { EVERYONES_CODE } from '../cloud/people/account'
import { addPerson, type Person } from '../cloud/people/people'
import { requestLogin } from '../src/account/accountApi'
import { layers } from '../src/core/layers'
import { OneShot } from '../src/core/OneShot'
import { isServerThere, serverState, unansweredCount } from '../src/core/reachability'
import { provide } from '../src/core/services'
import { PushService } from '../src/im/PushService'
import { UploadManager } from '../src/net/UploadManager'
// Compiled only once somebody uploads, it would come so late on a busy machine that the server seems to be gone.
import '../src/net/uploadFile'
import { openNewWorld } from './openNewWorld'
import { provideApp } from './provideApp'

const silentPush = { register: () => () => {}, async show() {}, async withdraw() {}, async unregister() {} }

const ALL = 'all endpoints'
let lastNumber = 13_900_000_000
let forgotten = 0

/**
 * Where requests fail again and again, the app waits ever longer until it repeats them: those of the last test would hold
 * up this one for as long as a minute. After a real cut it begins anew.
 */
async function forgetFailures() {
  if (unansweredCount.peek() === forgotten || vi.isFakeTimers()) return
  serverState.value = 'gone'
  await isServerThere()
  forgotten = unansweredCount.peek()
}

/**
 * A cloud of its own for one test, in the same process, and the app's services, connected to it. Without `knowsRepeats` it
 * does what is sent twice twice, as other servers do.
 */
export async function startTestCloud({ timeout = 10_000, open = openNewWorld, knowsRepeats = true } = {}) {
  const folder = mkdtempSync(join(tmpdir(), 'lumiq-'))
  const world = await open(join(folder, 'world'))
  const cloud = createCloud(world, { folder: join(folder, 'files'), knowsRepeats })
  const held = new Map<string, { asked: OneShot<void>; released: OneShot<void> }>()
  const cut = new Set<string>()
  const server = await new Promise<ReturnType<typeof serve>>((ready) => {
    const opened = serve({ fetch: answer, port: 0 }, () => ready(opened))
  })

  async function answer(request: Request, { incoming }: { incoming: { socket: { destroy(): void } } }) {
    if (world.isClosed) return new Response(null, { status: 503 })
    const { pathname } = new URL(request.url)
    const response = await cloud.site.fetch(request)
    const { asked, released } = held.get(pathname) ?? {}
    asked?.complete()
    await released?.done
    if (cut.has(pathname) || cut.has(ALL)) incoming.socket.destroy()
    return response
  }

  /**
   * Holds back the answers of one endpoint, until the function that it gives is called. Its `asked` settles once the cloud
   * has done what the first request wants, and holds back the answer.
   */
  function hold(path: string) {
    const [asked, released] = [new OneShot<void>(), new OneShot<void>()]
    held.set(path, { asked, released })
    const release = () => {
      held.delete(path)
      released.complete()
    }
    return Object.assign(release, { asked: asked.done })
  }

  /** Loses the answers of one endpoint, or of all: requests are carried out, but cut off. Gives the function that ends it. */
  function lose(path = ALL): () => void {
    cut.add(path)
    return () => void cut.delete(path)
  }

  cloud.connections.attach(server as Server)
  const address = server.address() as { port: number }
  const origin = `http://localhost:${address.port}`
  // All worlds begin alike: the app would take what it has stored of the last one for this one's.
  globalThis.indexedDB = new IDBFactory()
  const { box, user } = provideApp(origin, { timeout })
  await forgetFailures()
  provide('UploadManager', new UploadManager())
  provide('PushService', new PushService(silentPush))
  provide('SessionRoutines', { runPostLoginTasks: async () => {}, logout: () => user.clearSession() })
  onTestFinished(async () => {
    for (const layer of layers.peek().toReversed()) layer.dispose()
    Object.assign(layers, { value: [] }) // the last page never closes by itself, and would lie under the next test
    user.clearSession()
    await cloud.connections.close()
    server.close()
    await world.close()
    rmSync(folder, { recursive: true, force: true })
  })

  /** Signs somebody in to the app, as if they had signed up a while ago. */
  async function signIn(who: Partial<Person> = {}): Promise<Readonly<Person>> {
    const stranger = { phone: String(++lastNumber), nickname: '测试', gender: 1, isRegistered: true }
    const person = world.people.get(who.id ?? 0) ?? world.step(() => addPerson(world, { ...stranger, ...who }))
    const answer = await requestLogin('phone', { identifier: person.phone, verifyCode: EVERYONES_CODE })
    user.setToken(answer.data!)
    return person
  }
  return { ...cloud, world, folder, origin, box, user, signIn, hold, lose }
}
