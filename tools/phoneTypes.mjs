// What a browser offers, as the types see it: whatever one of ours lacks may be undefined. So the code has to ask for
// it before it is used, or it does not compile.
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { missingIn, readCompatibility } from './phones.mjs'
import { root } from './setup.mjs'

const MEMBER = /^ {4}(readonly |get |set )?(\w+)\??([(<:].*)$/

/** Each member has a line above it that names its page at MDN, and with it its entry in the data. */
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
      // Whoever has hold of something that may be missing knows that it is there.
      if (!part || isMissing || missingIn(about).length === 0) return line
      if (kind === 'set ') return ''
      return kind === 'get ' ? `    ${part}?${rest.replace('()', '')}` : `    ${kind}${part}?${rest}`
    })
    .join('\n')
}

/** Writes them down for `tsc -p`, and gives the folder. */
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
