import postcss, { type AtRule, type Declaration, type Node, type Rule } from 'postcss'
import type { Plugin } from 'vite'
import { missingIn, readCompatibility } from './phones.mjs'

/**
 * Fails the build for styles that our oldest browsers lack, unless `@supports` or another value covers for them, and for
 * letters that stay small.
 */
export const phoneStyles = (): Plugin => ({
  name: 'phone-styles',
  apply: 'build',
  generateBundle: {
    order: 'pre', // the styles still have files of their own
    handler(_, bundle) {
      const { css } = readCompatibility()
      const lacking = new Set<string>()
      const check = (what: string, entry: unknown) => {
        const where = missingIn(entry)
        if (where.length > 0 && !HARMLESS.includes(what.split(':')[0]!) && !HARMLESS.includes(what))
          lacking.add(`${what} is not in ${where.join(', ')}`)
      }
      for (const file of Object.values(bundle)) {
        if (file.type !== 'asset' || !file.fileName.endsWith('.css')) continue
        postcss.parse(String(file.source)).walk((node) => {
          if (isAskedFor(node)) return
          if (node.type === 'atrule') check(`@${node.name}`, css['at-rules'][node.name])
          else if (node.type === 'rule') {
            for (const [pseudo, name] of node.selector.matchAll(/(?<!\\):+([a-z][a-z-]*)/g))
              check(pseudo, css.selectors[name!])
          } else if (node.type === 'decl' && node.prop === '-webkit-backdrop-filter' && node.value.includes('var(')) {
            lacking.add(`a variable in backdrop-filter is not in safari: take "blur-behind"`)
          } else if (
            node.type === 'decl' &&
            /^(font|font-size|line-height)$/.test(node.prop) &&
            /(^| )[\d.]+px/.test(node.value)
          ) {
            // Whoever needs larger letters says so in the browser, and it enlarges only what is in `rem`.
            lacking.add(
              `${node.prop}: ${node.value} does not grow with the letters: take "rem", "text-14", "leading-20"`,
            )
          } else if (node.type === 'decl' && !node.prop.startsWith('-') && !hasOtherForm(node)) {
            const property = css.properties[node.prop]
            check(node.prop, property)
            for (const [word] of node.value.matchAll(/(?<![\w-])[a-z][a-z-]*/g))
              check(`${node.prop}: ${word}`, property?.[word])
          }
        })
      }
      if (lacking.size > 0)
        this.error(`These styles need another value, one before them, or @supports:\n${[...lacking].join('\n')}`)
    },
  },
})

/** Without these something only looks plainer, or costs the phone more work. */
const HARMLESS = [
  'text-wrap',
  'text-decoration',
  'word-break: auto-phrase',
  'content-visibility',
  'overflow-anchor',
  'field-sizing', // boxes have their lines, or grow by script
  'scrollbar-width', // `theme.css` hides them in another way as well
  'scroll-timeline', // nothing moves along with it but what asks for `animation-timeline`
  'timeline-scope',
  'font-family',
  'cursor', // there is no mouse
  'resize',
]

const isAskedFor = (node?: Node): boolean => !!node && ((node as AtRule).name === 'supports' || isAskedFor(node.parent))

/** Whether the rule also sets the property with a prefix, or to another value that older browsers know. */
const hasOtherForm = (declaration: Declaration) =>
  (declaration.parent as Rule).nodes.some(
    (other) => other !== declaration && other.type === 'decl' && other.prop.replace(/^-\w+-/, '') === declaration.prop,
  )
