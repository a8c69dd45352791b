/*
 * Reads the source text under `src` and checks that the pictures it names exist under `public`,
 * where a `.png` is drawn as `.svg`. Paths are relative, so it must run from the project's root.
 */
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'

const code = readdirSync('src', { recursive: true, encoding: 'utf8' })
  .filter((name) => /\w\.tsx?$/.test(name))
  .map((name) => readFileSync(`src/${name}`, 'utf8'))

const notDrawn = (paths: readonly string[]) =>
  [...new Set(paths)].filter((path) => !existsSync(`public/${path.replace('.png', '.svg')}`))

test('each picture that the code names has been drawn', () => {
  const named = code.flatMap((text) => text.match(/\bassets\/[\w/]+\.png\b/g) ?? [])
  // An empty list would pass the next check, so this floor shows that the pattern still finds
  // names.
  expect(named.length).toBeGreaterThan(200)
  expect(notDrawn(named)).toEqual([])
})

// As in `source={`assets/…/setting_${icon}.png`}`, where the same file says `icon: 'invite'`.
test('so has each that an entry of a menu names in part', () => {
  // `setting_${icon}` and `icon: 'invite'` in one file give `setting_invite.png`.
  const named = code.flatMap((text) =>
    [...text.matchAll(/source=\{`(assets\/[\w/]+)\$\{(\w+)\}\.png`\}/g)].flatMap(([, start, key]) =>
      [...text.matchAll(new RegExp(`\\b${key}(?:=|: )['"](\\w+)['"]`, 'g'))].map(([, name]) => `${start}${name}.png`),
    ),
  )
  expect(named.length).toBeGreaterThan(15)
  expect(notDrawn(named)).toEqual([])
})
