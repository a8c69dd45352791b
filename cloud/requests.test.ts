import { expect, test } from 'vitest'
import { writeJson } from '../src/models/json'
import { kindOf, type Of } from '../src/models/kinds'
import type { Fields } from '../src/models/Model'
import { commonHeaders } from '../src/net/sign'
import { startTestCloud } from '../testing/startTestCloud'
import type { Api } from './http'
import { livedInId } from './seededPeople'
import { subjects } from './subjects'
import type { World } from './World'

/** All that the cloud can be asked, by its own word. */
function endpointsOf(world: World) {
  const found: { method: string; path: string; fields: Fields }[] = []
  const note = (method: string) => (path: string, fields: Fields) => found.push({ method, path, fields })
  const roads = { get: note('GET'), post: note('POST'), put: note('PUT'), delete: note('DELETE') }
  for (const subject of Object.values(subjects)) subject.serve?.({ ...roads, open: roads } as unknown as Api, world)
  return found
}

const contentOf = (world: World) =>
  writeJson(Object.values(subjects).flatMap(({ tables = [] }) => tables.map((name) => world[name].entries())))

function fits(of: Of<unknown>, value: unknown): boolean {
  try {
    kindOf(of).read(value)
    return true
  } catch {
    return false
  }
}

test('whatever an endpoint asks for, another kind of value is refused and changes nothing', async () => {
  const { world, site, signIn } = await startTestCloud()
  await signIn({ id: livedInId })
  const before = contentOf(world)
  const statuses: Record<string, number> = {}
  for (const { method, path, fields } of endpointsOf(world)) {
    for (const [key, of] of Object.entries(fields)) {
      // An address holds texts alone.
      const isInAddress = method === 'GET'
      for (const value of isInAddress ? ['x'] : ['x', 5, {}, [null]]) {
        if (fits(of, value)) continue
        const answer = await site.request(`/api${path}${isInAddress ? `?${key}=${value}` : ''}`, {
          method,
          headers: commonHeaders(),
          body: isInAddress ? undefined : writeJson({ [key]: value }),
        })
        statuses[`${method} ${path} ${key}: ${writeJson(value)}`] = answer.status
      }
    }
  }
  expect(Object.keys(statuses).length).toBeGreaterThan(100)
  expect(Object.entries(statuses).filter(([, status]) => status !== 400)).toEqual([])
  expect(contentOf(world) === before).toBe(true)
})
