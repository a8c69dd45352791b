import type { Plugin } from 'vite'

/**
 * Lets each piece of code bring its own styles: both come, or neither. In a file of its own a stylesheet can fail alone, and
 * while the first one is on its way browsers draw nothing, and run no script that could say so.
 */
export const stylesInCode = (): Plugin => ({
  name: 'styles-in-code',
  apply: 'build',
  enforce: 'post', // by then each file of code knows its styles, and none has named them
  transformIndexHtml: (page) => page.replace(/\s*<link rel="stylesheet"[^>]*>/g, ''),
  // A device may have kept this code from when its styles lay beside it.
  augmentChunkHash: ({ viteMetadata }) => (viteMetadata!.importedCss.size > 0 ? 'with styles' : ''),
  generateBundle(_, bundle) {
    const sheets = new Set<string>()
    for (const chunk of Object.values(bundle)) {
      if (chunk.type !== 'chunk') continue
      for (const name of chunk.viteMetadata!.importedCss) {
        const sheet = bundle[name]!
        if (sheet.type !== 'asset') continue
        const styles = JSON.stringify(String(sheet.source))
        chunk.code = `{const sheet=document.createElement('style');sheet.textContent=${styles};document.head.append(sheet)}${chunk.code}`
        sheets.add(name)
      }
      chunk.viteMetadata!.importedCss.clear()
    }
    for (const name of sheets) delete bundle[name]
  },
})
