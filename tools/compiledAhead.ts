import type { Plugin } from 'vite'

/**
 * Nearly all functions of the first code run at once. The browser then compiles them while the code still arrives,
 * beside the page, and not each at its first call: a tenth of all the work before the first screen.
 */
export const compiledAhead = (): Plugin => ({
  name: 'compiled-ahead',
  apply: 'build',
  generateBundle: {
    order: 'post', // it counts in the first line only
    handler(_, bundle) {
      for (const file of Object.values(bundle)) {
        if (file.type !== 'chunk' || !file.facadeModuleId?.endsWith('index.html')) continue
        file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
      }
    },
  },
})
