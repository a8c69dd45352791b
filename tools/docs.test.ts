import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { expect, test } from 'vitest'

// Whatever the docs name has to be there: the pages that they link to, and the files and names of the code.

const FOLDERS = ['docs', 'src', 'cloud', 'journeys', 'testing', 'tools', 'public']
const filesIn = (folder: string) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' }).map((path) => join(folder, path).replaceAll('\\', '/'))
const paths = [...readdirSync('.'), ...FOLDERS.flatMap(filesIn)]
const isCode = (path: string) => /\.([mc]?[jt]sx?|css|html|grit|py|jsonc?)$/.test(path) && path !== 'package-lock.json'
const code = paths.filter(isCode).map((path) => readFileSync(path, 'utf8'))

/** All words of the code, and all pairs like `room.seats`. */
const names = new Set<string>()
for (const [chain] of code.join('\n').matchAll(/[\w$]+(?:[?!]?\.[\w$]+)*/g)) {
  const words = chain.split(/[?!]?\./)
  for (const [at, word] of words.entries()) names.add(word).add(`${words[at - 1]}.${word}`)
}

/** Stand for any name, in examples. */
const ANY = /^Foo|NAME|^(value|list|table)\b/

/** `Room.seats` is a member of a class: the code calls its objects otherwise. */
const isMember = (one: string, member: string) =>
  names.has(`${one}.${member}`) || (/^[A-Z]/.test(one) && names.has(one) && names.has(member))

function isThere(name: string): boolean {
  if (ANY.test(name) || names.has(name)) return true
  if (paths.some((path) => `/${path}/`.includes(`/${name}/`))) return true
  if (/\.(tsx?|mjs|json|css|html|grit)$/.test(name)) return false
  if (name.includes('/')) return code.some((text) => text.includes(name)) // an address, or a folder that is made
  const words = name.split('.')
  return words.length > 1 && words.slice(1).every((word, at) => isMember(words[at]!, word))
}

/** `folder/file`, `one.member`, `call(…)`, `camelCase` and `PascalCase`. */
const LIKE_CODE = /(?<![\w$…./-])(?:[\w$-]+(?:[./][\w$-]+)+|\w+(?=\()|[a-z]\w*[A-Z]\w*|[A-Z]\w*[a-z]\w*)/g

const anchorOf = (title: string) =>
  title
    .toLowerCase()
    .replace(/[^\p{L}\d _-]/gu, '')
    .replaceAll(' ', '-')

function leadsSomewhere(doc: string, link: string): boolean {
  const [path, anchor] = link.split('#')
  const target = path ? join(dirname(doc), path) : doc
  if (!anchor || !existsSync(target)) return existsSync(target)
  return [...readFileSync(target, 'utf8').matchAll(/^#+ (.+)/gm)].some(([, title]) => anchorOf(title!) === anchor)
}

test.each(paths.filter((path) => path.endsWith('.md')))('%s names nothing that is gone', (doc) => {
  const text = readFileSync(doc, 'utf8')
  const lineAt = (index: number) => text.slice(0, index).split('\n').length
  const links = [...text.matchAll(/\]\((?!\w+:)([^)]+)/g)].filter(([, link]) => !leadsSomewhere(doc, link!))
  const gone = [...text.matchAll(/^```.*?^```|`[^`\n]+`/gms)].flatMap(({ 0: words, index }) =>
    [...words.matchAll(LIKE_CODE)]
      .filter(([name]) => !isThere(name))
      .map((found) => `${doc}:${lineAt(index + found.index)} ${found[0]}`),
  )
  expect([...links.map(({ 1: link, index }) => `${doc}:${lineAt(index)} ${link}`), ...gone]).toEqual([])
})
