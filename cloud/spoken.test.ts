/*
 * Looks for Chinese that would remain for an English reader in any table the modules name. It does
 * so in a new world, after some days of residents' doings, and in a world set back to older texts
 * and opened again.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import { readJson, writeJson } from '../src/models/json'
import { openNewWorld } from '../testing/openNewWorld'
import { modules } from './modules'
import { openWorld } from './openWorld'
import { livedInId } from './people/seededPeople'
import { turnForward } from './residents/clock'
import { inChinese } from './spoken'
import type { Table } from './store/Table'
import { translateMarked } from './texts'
import type { World } from './World'

async function startWorld() {
  const folder = mkdtempSync(join(tmpdir(), 'lumiq-'))
  const world = await openNewWorld(join(folder, 'world'))
  // Follows reopen, so that the clean-up closes the world that is open at the end, before its
  // folder is removed.
  let last = world
  onTestFinished(async () => {
    await last.close()
    rmSync(folder, { recursive: true })
  })
  const reopen = async () => {
    await last.close()
    last = openWorld(join(folder, 'world'), { isKept: false })
    return last
  }
  return { world, reopen }
}

const tablesOf = (world: World) =>
  Object.values(modules)
    .flatMap(({ tables = [] }) => tables)
    .map((name) => world[name] as Table<unknown, any>)

/** What somebody who reads English still finds in Chinese. */
const chineseIn = (world: World) =>
  tablesOf(world).flatMap((table) => {
    // Searches the rows as one JSON text; each match runs from quote to quote, so a finding shows
    // the whole string and its table.
    const text = translateMarked(writeJson(table.values()), 'en')
    return (text.match(/[^"]*\p{Script=Han}[^"]*/gu) ?? []).map((found) => `${table.name}: ${found}`)
  })

test('whatever a new world holds reads in English, and so does what residents do in its first days', async () => {
  const { world } = await startWorld()
  expect(chineseIn(world)).toEqual([])
  turnForward(world, 5 * 24 * 3_600_000)
  expect(chineseIn(world)).toEqual([])
})

test('so do the words of residents in a world of an older version, but not what people wrote', async () => {
  const { world, reopen } = await startWorld()
  world.step(() => {
    for (const table of tablesOf(world)) {
      // Puts each row through JSON, so that texts are changed however deep they lie in it.
      for (const [key, value] of table.entries()) table.put(key, readJson(inChinese(writeJson(value))))
    }
    // Older worlds had no signs behind comments.
    for (const [id, { text }] of world.comments.entries()) world.comments.change(id, { text: text.replace(/ .+$/, '') })
    // Stands for what a person wrote: it must still be Chinese after reopening.
    world.people.change(livedInId, { intro: '今天下雨' })
    // Without its name in this list, the filling of older texts counts as not yet done, and
    // opening the world runs it again.
    const filled = world.facts.get('filled')
    world.facts.put(
      'filled',
      filled.filter((name) => name !== 'olderTexts'),
    )
  })
  // Proves that the step above really brought Chinese back; otherwise the checks below would show
  // nothing.
  expect(chineseIn(world).length).toBeGreaterThan(500)
  const kept = chineseIn(await reopen())
  expect(kept).toContain('people: 今天下雨')
  // Names in notices and cards stay as they were sent.
  expect(kept.filter((found) => !/^(people|messages)/.test(found))).toEqual([])
})
