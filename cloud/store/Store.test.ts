/*
 * Checks `Store` and its tables against a real database: a step that fails is undone whole,
 * callbacks wait for the end of a step that succeeds, and ranges follow the order of keys. Each
 * test gets its own temporary folder from `openStore`, which closes the store before it deletes
 * the folder.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import { Store } from './Store'

function openStore() {
  const folder = mkdtempSync(join(tmpdir(), 'lumiq-store-'))
  const store = new Store(folder, { isKept: false })
  onTestFinished(async () => {
    await store.close()
    rmSync(folder, { recursive: true })
  })
  return store
}

test('a step that fails leaves nothing behind, and nobody hears of it', () => {
  const store = openStore()
  const gifts = store.table<{ count: number }, string>('gifts')
  const heard: string[] = []
  store.step(() => gifts.put('rose', { count: 1 }))
  const fail = () =>
    store.step(() => {
      gifts.change('rose', { count: 5 })
      // Joins the step around it, so the ring is undone too, although this inner step ended well.
      store.step(() => gifts.put('ring', { count: 1 }))
      store.afterwards(() => heard.push('given'))
      throw new Error('refused')
    })
  expect(fail).toThrow('refused')
  expect([gifts.entries(), heard]).toEqual([[['rose', { count: 1 }]], []])
  // The callback of the failed step was dropped, so only this one is heard.
  store.step(() => store.afterwards(() => heard.push(`${gifts.get('rose')?.count} roses`)))
  expect(heard).toEqual(['1 roses'])
  expect(() => gifts.put('rose', { count: 2 })).toThrow('steps')
})

test('what is heard after a step may begin the next one', () => {
  const store = openStore()
  const log = store.table<string, number>('log')
  // The outer step is over before its callbacks run, so the inner one opens its own transaction.
  store.step(() => store.afterwards(() => store.step(() => log.put(1, 'later'))))
  expect(log.values()).toEqual(['later'])
})

test('records of one owner are read in order, from either end', () => {
  const store = openStore()
  const letters = store.table<string, [owner: number, at: number | string]>('letters')
  store.step(() => {
    for (const owner of [1, 2, 3]) for (const at of [9, 10, 100, '我']) letters.put([owner, at], `${owner}:${at}`)
  })
  const read = (range: Parameters<typeof letters.values>[0]) => letters.values(range)
  // Numbers sort by value and before text: 9, 10, 100, then 我.
  expect(read({ under: [2] })).toEqual(['2:9', '2:10', '2:100', '2:我'])
  expect(read({ under: [2], isReversed: true, limit: 2 })).toEqual(['2:我', '2:100'])
  expect(read({ under: [2], from: [2, 10] })).toEqual(['2:10', '2:100', '2:我'])
  // `to` stays excluded when read backwards: 100 is skipped, and 9 comes last.
  expect(read({ under: [2], to: [2, 100], isReversed: true })).toEqual(['2:10', '2:9'])
  expect(letters.count({ under: [3] })).toBe(4)
  store.step(() => letters.removeAll({ under: [2] }))
  expect(letters.keys()).toHaveLength(8)
})
