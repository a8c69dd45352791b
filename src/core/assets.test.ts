import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'

test('each picture that the code names has been drawn', () => {
  const code = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter((name) => /\w\.tsx?$/.test(name))
  const named = code.flatMap((name) => readFileSync(`src/${name}`, 'utf8').match(/\bassets\/[\w/]+\.png\b/g) ?? [])
  expect(named.length).toBeGreaterThan(200)
  const isDrawn = (path: string) => existsSync(`public/${path.replace('.png', '.svg')}`)
  expect([...new Set(named)].filter((path) => !isDrawn(path))).toEqual([])
})
