/*
 * Checks that completeWorld fills gaps in a saved world without overwriting what is there.
 */
import { expect, test } from 'vitest'
import { readJson, writeJson } from '../src/models/json'
import { completeWorld, createWorld } from './createCloud'
import { livedInId } from './seededPeople'

test('a world of an older version keeps its people and gets what it lacks', () => {
  // Going through JSON gives a separate copy in the form of a saved world.
  const saved = readJson(writeJson(createWorld())) as any
  saved.people[livedInId].nickname = '老朋友'
  // Three sizes of gap: a field of a person, a whole person, a whole collection.
  delete saved.people[livedInId].medalIds
  delete saved.people[100]
  delete saved.moments
  const world = completeWorld(saved)
  expect(world.people[livedInId]).toMatchObject({ nickname: '老朋友', medalIds: [] })
  expect(world.people[100]).toBeDefined()
  expect(world.moments.length).toBeGreaterThan(0)
})
