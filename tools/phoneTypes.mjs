// Writes types of the browser's API in which everything that one of our oldest browsers lacks may be undefined. So code
// that uses it without asking does not compile.
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { missingIn, readCompatibility } from './phones.mjs'
import { root } from './setup.mjs'

const MEMBER = /^ {4}(readonly |get |set )?(\w+)\??([(<:].*)$/

/** The link to MDN above each member: it names the member's entry in MDN's data. */
const PAGE = /docs\/Web\/API\/(\w+)(?:\/(\w+))?\)/

function weaken(source, { api }) {
  let [about, isMissing, last] = [undefined, false, '']
  return source
    .split('\n')
    .map((line) => {
      const [, owner, member] = PAGE.exec(line) ?? []
      if (owner) [about, last] = [member && api[owner]?.[member], '']
      const [, opened] = /^(?:interface|declare var) (\w+)\b.*\{$/.exec(line) ?? []
      if (opened) isMissing = missingIn(api[opened]).length > 0
      if (line === '};') return isMissing ? '} | undefined;' : line

      const [, name, parameters, result] = /^declare function (\w+)(\(.*\)): (.+);$/.exec(line) ?? []
      if (name && missingIn(about).length > 0) return `declare var ${name}: (${parameters} => ${result}) | undefined;`
      const [, kind = '', part, rest] = MEMBER.exec(line) ?? []
      if (last && part !== last) about = undefined // a member without a page
      last = part ?? last
      // Members of a missing interface stay as they are: whoever has such an object knows that it exists.
      if (!part || isMissing || missingIn(about).length === 0) return line
      if (kind === 'set ') return ''
      return kind === 'get ' ? `    ${part}?${rest.replace('()', '')}` : `    ${kind}${part}?${rest}`
    })
    .join('\n')
}

/** Writes the types and a project for `tsc -p`, and gives its folder. */
export function writePhoneTypes() {
  const packages = join(root, 'node_modules/@typescript')
  const compiler = readdirSync(packages).find((name) => name.startsWith('typescript-'))
  const source = readFileSync(join(packages, compiler, 'lib/lib.dom.d.ts'), 'utf8')
  const folder = join(root, '.vite/phoneTypes')
  const replacement = join(folder, 'node_modules/@typescript/lib-dom')
  mkdirSync(replacement, { recursive: true })
  writeFileSync(join(replacement, 'index.d.ts'), weaken(source, readCompatibility()))
  const settings = {
    extends: '../../tsconfig.json',
    compilerOptions: { libReplacement: true },
    include: ['src', 'cloud/games/*/page.tsx'].map((path) => `../../${path}`),
    exclude: ['../../src/**/*.test.*'],
  }
  writeFileSync(join(folder, 'tsconfig.json'), JSON.stringify(settings))
  return folder
}
