import { build, type Plugin, type Rolldown } from 'vite'
import { targets } from './phones.mjs'

/**
 * Lets `import('./page.tsx?page')` give the script of a page as one text, with all that it imports. Pages of games need
 * that: they are in frames without an origin, and could load files only if these were open to everybody.
 */
export const bundledPages = (): Plugin => ({
  name: 'bundled-pages',
  enforce: 'pre',
  load: {
    filter: { id: /\?page$/ },
    async handler(id) {
      const { code, moduleIds } = await bundleAlone(id.slice(0, -ASKED.length))
      for (const file of moduleIds) if (!file.includes('node_modules')) this.addWatchFile(file.split('?')[0]!)
      // In a document, this would end the script.
      return `export default ${JSON.stringify(code.replaceAll('</script', '<\\/script'))}`
    },
  },
})

const ASKED = '?page'

/** Builds a script with all that it imports into one file. */
export async function bundleAlone(input: string) {
  const built = (await build({
    configFile: false,
    logLevel: 'warn',
    define: { 'process.env.NODE_ENV': '"production"' },
    build: {
      write: false,
      target: targets,
      modulePreload: false,
      rolldownOptions: { input, checks: { pluginTimings: false } },
    },
  })) as Rolldown.RolldownOutput
  return built.output[0]
}
