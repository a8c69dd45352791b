import { build, type Plugin, type Rolldown } from 'vite'
import { targets } from './phones.mjs'

const ASKED = '?page'

/** Builds a script with all that it needs into one text. */
export async function bundleAlone(input: string) {
  const built = (await build({
    configFile: false,
    logLevel: 'warn',
    define: { 'process.env.NODE_ENV': '"production"' },
    build: { write: false, target: targets, modulePreload: false, rolldownOptions: { input } },
  })) as Rolldown.RolldownOutput
  return built.output[0]
}

/**
 * `import('./page.tsx?page')` gives the script of a page as one text, with all that it needs. Such a page stands in a
 * frame without an origin: files of its own would have to be open to everybody.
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
