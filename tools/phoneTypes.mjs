// What a browser offers, as the types see it: whatever one of ours lacks may be undefined. So the code has to ask for
// it before it is used, or it does not compile.
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { missingIn, readCompatibility } from './phones.mjs'
import { root } from './setup.mjs'

const MEMBER = /^ {4}(readonly |get |set )?(\w+)(\??)([(<:].*)$/

export function weaken(source, { api }) {
  const lines = []
  /** The interface that is being read, its entry in the data, and whether these are its static members. */
  let inside = null
  for (const line of source.split('\n')) {
    const [, kind, name] = /^(interface|declare var) (\w+)\b.*\{$/.exec(line) ?? []
    if (name) inside = { entry: api[name], isStatic: kind !== 'interface', isMissing: missingIn(api[name]).length > 0 }
    lines.push(inside ? weakenLine(line, inside) : weakenGlobal(line, api))
    if (line.startsWith('}')) inside = null
  }
  return lines.join('\n')
}

function weakenLine(line, { entry, isStatic, isMissing }) {
  if (isStatic && isMissing && line === '};') return '} | undefined;'
  const [, kind = '', name, , rest] = MEMBER.exec(line) ?? []
  // Whoever has hold of one knows that it is there.
  if (!name || isMissing || missingIn(entry?.[isStatic ? `${name}_static` : name]).length === 0) return line
  if (kind === 'set ') return ''
  return `    ${kind === 'get ' ? '' : kind}${name}?${kind === 'get ' ? rest.replace('()', '') : rest}`
}

function weakenGlobal(line, api) {
  const [, name, parameters, result] = /^declare function (\w+)(\(.*\)): (.+);$/.exec(line) ?? []
  const isMissing = name && missingIn(api[name] ?? api.Window[name]).length > 0
  return isMissing ? `declare var ${name}: (${parameters} => ${result}) | undefined;` : line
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
  const settings = { extends: '../../tsconfig.json', compilerOptions: { libReplacement: true } }
  writeFileSync(join(folder, 'tsconfig.json'), JSON.stringify(settings))
  return folder
}
