import type { Plugin } from 'vite'

/**
 * Lets browsers compile all functions of the first file while it still loads, beside the page, and not each at its
 * first call. Nearly all of them run at once: it saves a tenth of all work before the first screen.
 */
export const compiledAhead = (): Plugin => ({
  name: 'compiled-ahead',
  apply: 'build',
  generateBundle: {
    order: 'post', // the comment has to be the first line
    handler(_, bundle) {
      for (const file of Object.values(bundle)) {
        if (file.type !== 'chunk' || !file.facadeModuleId?.endsWith('index.html')) continue
        file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
      }
    },
  },
})
