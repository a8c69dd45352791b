import { mkdtempSync, rmSync } from 'node:fs'
import { createServer, type RequestListener } from 'node:http'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { getRequestListener } from '@hono/node-server'
import { createCloud } from '../cloud/createCloud'
import { openWorld } from '../cloud/openWorld'
import { issueToken, register } from '../cloud/people/account'
import { follow } from '../cloud/people/followAndBlock'
import { addPerson, type Person } from '../cloud/people/people'
import { startClock, turnForward } from '../cloud/residents/clock'
import { serveApp } from '../cloud/server/serveApp'
import { dayOf } from '../cloud/time'
import type { World } from '../cloud/World'
import { LocalStore, setStorage } from '../src/core/LocalStore'
import type { StoredKey, StoredValue } from '../src/core/storedKeys'
import type { UserTokenModel } from '../src/models/session'
import { MemoryBox, type Stored } from '../src/platform/KeyValueBox'

/** How long an answer takes on average, as from a server far away: finds journeys that don't wait for it. */
const SLOW_MS = Number(process.env.SLOW_MS ?? 0)

/**
 * Lets each request wait, so that answers overtake each other. Code and pictures come sooner: they load in chains. `delays`
 * says how long those to some endpoints take.
 */
const slowed =
  (answer: RequestListener, delays: ReadonlyMap<string, number>): RequestListener =>
  (request, response) => {
    const isFile = /(\/|\.\w+)(\?|$)/.test(request.url!)
    const usualMs = isFile ? SLOW_MS / 8 : SLOW_MS * (0.5 + Math.random())
    const ms = delays.get(request.url!.replace(/\?.*/, '')) ?? usualMs
    if (ms) setTimeout(() => response.destroyed || answer(request, response), ms)
    else answer(request, response)
  }

/** What a journey sets of a person. The rest is as with anybody who signed up a while ago. */
export interface JourneyPerson extends Partial<Person> {
  /** False: they have not done today's check-in, and are asked to. */
  hasCheckedIn?: boolean
  /** How far the clock of their phone is ahead. */
  clockAheadMs?: number
  /** Values that are stored on their device. */
  stored?: { [K in StoredKey]?: StoredValue<K> }
}

export type JourneyCloud = Awaited<ReturnType<typeof openJourneyCloud>>

/** A cloud with a world of its own for one journey. It also serves the built app, on a free port. */
export async function openJourneyCloud() {
  const folder = mkdtempSync(join(tmpdir(), 'lumiq-'))
  const world = openWorld(join(folder, 'world'), { isKept: false })
  const { site, connections, command, reports } = createCloud(world, { folder: join(folder, 'files') })
  serveApp(site, 'dist/tested/app')
  let stopClock = startClock(world)
  const delays = new Map<string, number>()
  const listener = getRequestListener((request) => site.fetch(request))
  // By itself Node closes what rests for 5 s, which a busy journey that asks as well notices only by a lost answer.
  const server = createServer({ keepAliveTimeout: 0 }, slowed(listener, delays))
  connections.attach(server)
  await new Promise<void>((ready) => server.listen(0, ready))
  let people = 0

  function signUp(known: Partial<Person>): number {
    const { id } = addPerson(world, { phone: `150${String(++people).padStart(8, '0')}` })
    const looks = { nickname: '新朋友', gender: 2, birthday: new Date(1999, 4, 20).getTime() }
    register(world, world.people.get(id)!, { ...looks, ...known })
    return id
  }

  /**
   * Signs somebody in: a person of the seeded world by their `phone`, or somebody new. No dialog greets them: they have
   * checked in and paid once. Gives what has to be stored on their device (`stored`).
   */
  const signIn = ({ stored = {}, hasCheckedIn = true, clockAheadMs = 0, ...known }: JourneyPerson) =>
    world.step(() => {
      const id = world.accounts.get(['phone', known.phone ?? '']) ?? signUp(known)
      if (hasCheckedIn) world.checkIns.put(id, { day: dayOf(), streak: 1 })
      const person = world.people.change(id, { hasPaid: true, hasGraded: true, ...known })
      return {
        id: person.id,
        phone: person.phone,
        stored: storedBy(issueToken(world, person), Date.now() + clockAheadMs, stored),
      }
    })

  return {
    url: `http://localhost:${(server.address() as AddressInfo).port}`,
    /** What the app has told the receivers of statistics and crashes. */
    reports,
    signIn,
    /** Lets all answers of an endpoint take so long from now on. */
    delay: (path: string, ms: number) => void delays.set(path, ms),
    /** Runs a command, as `npm run cloud -- …` does. */
    tell: (...words: (string | number)[]) => command(words.map(String)),
    /** Changes the world, in one step. */
    change: (run: (world: World) => unknown) => world.step(() => void run(world)),
    /** Two people follow each other. */
    befriend: (one: number, other: number) =>
      world.step(() => {
        follow(world, one, other)
        follow(world, other, one)
      }),
    /** Turns the residents' clock forward: they do at once what they would do in this time. */
    wait: (seconds: number) => turnForward(world, seconds * 1000),
    /** Stops the residents' clock, which only `wait` turns from then on. Gives the function that lets it run again. */
    stopResidents() {
      stopClock()
      return () => void (stopClock = startClock(world))
    },
    async close() {
      stopClock()
      await connections.close()
      server.close()
      server.closeAllConnections()
      await world.close()
      rmSync(folder, { recursive: true, force: true })
    },
  }
}

/** What the device of a person stores who is signed in, had the app open today, and has seen all hints. */
function storedBy(
  token: UserTokenModel,
  now: number,
  besides: NonNullable<JourneyPerson['stored']>,
): [string, Stored][] {
  const seconds = Math.floor(now / 1000)
  const box = new MemoryBox()
  setStorage(box)
  const values: JourneyPerson['stored'] = {
    user_token: token.with({ accessTokenExpireTime: seconds + token.accessTokenExpireSeconds }).toJson(),
    agree_android_store_rule: true,
    need_force_update: false,
    in_china_mainland: true,
    is_switch: true,
    show_sound_balloon: true,
    app_today_launch_date: new Date(now).setHours(0, 0, 0, 0),
    app_today_launch_times: 1,
    teenager_mode_dialog_last_show_time: seconds,
    shown_balloon_guide: true,
    did_send_balloon: true,
    has_clicked_voice_test_guide: true,
    free_gift_tips_dialog_shown: true,
    ...besides,
  }
  for (const [key, value] of Object.entries(values)) LocalStore.put(key as StoredKey, value as never)
  return box.keys().map((key) => [key, box.get(key)!])
}
