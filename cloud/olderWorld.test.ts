/*
 * Checks that a world saved in an older shape can still be opened and used. The records of a JSON
 * file are written to a folder through a bare `World`, which is closed and then opened by
 * `openWorld`, as at a real start. One test compares each record with what was written, the other
 * asks the GET endpoints for answers. The types add a check of their own: the file has to satisfy
 * what today's records need.
 */
import { expect, test, vi } from 'vitest'
import { fits } from '../src/models/fieldTypes'
import { readJson, writeJson } from '../src/models/json'
import { askEndpoint, endpointsOf } from '../testing/endpoints'
import { startTestCloud } from '../testing/startTestCloud'
import { historyPage } from './messages/chatHistory'
import { conversationPage } from './messages/conversations'
import olderWorld from './olderWorld.json'
import { openWorld } from './openWorld'
import { issueToken } from './people/account'
import { livedInId } from './people/seededPeople'
import type { recordDefaults } from './recordDefaults'
import { inChinese } from './spoken'
import { type RecordOf, SAVED_AS, type TableName, World } from './World'

// A small world, as an older version has written it: of each kind of record at least one.

type NeededIn<V> = { [Field in keyof V]-?: undefined extends V[Field] ? never : Field }[keyof V]
/**
 * The fields for which `recordDefaults` has a value, which an older record may therefore lack.
 */
type DefaultsOf<Name> = Name extends keyof typeof recordDefaults ? keyof (typeof recordDefaults)[Name] : never
/**
 * Asks for the fields that a record needs today and that have no default. Their values are
 * `unknown`, because only their presence counts. Records that are plain values or lists are not
 * checked.
 */
type Older<Name extends TableName> =
  RecordOf<Name> extends string | number | boolean | readonly unknown[]
    ? unknown
    : { [Field in Exclude<NeededIn<RecordOf<Name>>, DefaultsOf<Name>>]: unknown }
type Key = string | number | (string | number)[]

/**
 * The file uses the names under which tables are saved, while the types know them by their present
 * names: `letters` is `feedback` here. `openOlderWorld` goes back through `SAVED_AS` when it
 * writes. `facts` stays out of the comparison, since opening the world rewrites its `filled`.
 */
const { facts, letters: feedback, below: commentsUnder, lists: messageLogs, ...others } = olderWorld
const tables = { feedback, commentsUnder, messageLogs, ...others }
// Does a new field not compile here? Worlds that exist lack it: give it a default in `recordDefaults.ts`.
const records: { [Name in keyof typeof tables]: (Key | Older<Name>)[][] } = tables

const WRITTEN_AT = 1_798_853_735_147
/** People have left their rooms, and gifts lie in another table. */
const EMPTIED = ['whereabouts', 'roomVisits', 'receivedGifts']

/** The number of a game is too long for JSON. */
const whole = (record: any) => (record.gameId ? { ...record, gameId: BigInt(record.gameId) } : record)

/**
 * A bare `World` seeds and completes nothing, so the folder holds just the records of the file. It
 * has to be closed before the same folder is opened again.
 */
async function openOlderWorld(folder: string) {
  const world = new World(folder, { isKept: false })
  world.step(() => {
    for (const [name, entries] of Object.entries({ facts, ...records }))
      for (const [key, record] of entries)
        world.table<unknown, any>(SAVED_AS[name as TableName] ?? name).put(key, whole(record))
  })
  await world.close()
  return openWorld(folder, { isKept: false })
}

async function start() {
  // Only `Date` is faked. Real timers go on, so whatever waits for one still finishes.
  vi.useFakeTimers({ toFake: ['Date'], now: WRITTEN_AT })
  const cloud = await startTestCloud({ open: openOlderWorld })
  return { ...cloud, friendId: cloud.world.people.find(({ nickname }) => nickname === '阿波')!.id }
}

/** Texts of residents are marked by now: each reader gets them in their own language. */
const unmarked = (record: unknown) => readJson(inChinese(writeJson(record)))

test('the world of an older version keeps all that is in it', async () => {
  const { world, friendId } = await start()
  for (const [name, entries] of Object.entries(records)) {
    if (EMPTIED.includes(name)) continue
    for (const [key, record] of entries) {
      // A lost record becomes null, so that the comparison below fails and shows its table and
      // key.
      const now = world[name as TableName].get(key as never) ?? null
      // `toMatchObject` allows fields that were added since, but none that is missing or
      // different. Marks are taken off both sides, because opening may have added them.
      expect({ name, key, record: unmarked(now) }).toMatchObject({ name, key, record: unmarked(whole(record)) })
    }
  }
  // These records have moved, so they are counted in their new table instead of compared by key.
  expect(world.givenGifts.count()).toBe(olderWorld.receivedGifts.length)
  const { conversations } = conversationPage(world, livedInId, '')
  expect(conversations.map(({ peer }) => peer)).toEqual(expect.arrayContaining([friendId]))
  const said = historyPage(world, livedInId, friendId, 0).messages.map(({ data }) => data)
  expect(said).toEqual(expect.arrayContaining(['你好，小满', '你好呀，今天也在唱歌吗？']))
})

test('whatever the app asks for is answered in the world of an older version', async () => {
  const { world, site, friendId } = await start()
  const trouble = vi.spyOn(console, 'error')
  const questions = endpointsOf(world).filter(({ method }) => method === 'GET')
  // Of each table the names of one record.
  const names = new Set([
    livedInId,
    friendId,
    ...Object.values(records).flatMap((entries) => entries.at(-1)![0] as Key),
  ])
  // Both people ask, since an answer can depend on whose token it is.
  for (const id of [livedInId, friendId]) {
    const token = world.step(() => issueToken(world, world.people.get(id)!).accessToken)
    for (const endpoint of questions) {
      const fields = Object.entries(endpoint.fields)
      const statuses = new Set<number>()
      // An endpoint without fields is asked once. The others are asked once for each name, and
      // `flatMap` has already split compound keys into their parts.
      for (const name of fields.length > 0 ? names : ['']) {
        // One name goes into all fields whose type it fits, and the other fields are left out.
        const asked = Object.fromEntries(fields.flatMap(([key, of]) => (fits(of, name) ? [[key, name]] : [])))
        statuses.add((await askEndpoint(site, endpoint, token, asked)).status)
      }
      // The set folds equal statuses together, so this holds only if all answers were 200. The
      // path is there to name the endpoint that fails.
      expect([endpoint.path, ...statuses]).toEqual([endpoint.path, 200])
    }
  }
  // An error that was only logged, behind a status of 200, fails the test too.
  expect(trouble).not.toHaveBeenCalled()
})
