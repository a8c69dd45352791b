import type { Plugin } from 'vite'
import { bundleAlone } from './bundledPages.ts'

const SOURCE = 'src/web/bridge/pelmo.ts'

/** Builds `/pelmo.js`, with which our web pages talk to the app. Its name never changes, unlike those of other code. */
export const pageScript = (): Plugin[] => [
  {
    name: 'page-script-built',
    apply: 'build',
    async generateBundle() {
      const { code } = await bundleAlone(SOURCE)
      this.emitFile({ type: 'asset', fileName: 'pelmo.js', source: code })
    },
  },
  {
    name: 'page-script-served',
    apply: 'serve',
    configureServer({ middlewares }) {
      middlewares.use((request, _, next) => {
        if (request.url === '/pelmo.js') request.url = `/${SOURCE}`
        next()
      })
    },
  },
]
