import { resolve } from 'node:path'
import type { Plugin } from 'vite'

const SOURCE = 'src/web/bridge/pelmo.ts'

/** What our web pages load to speak with the app: a file of its own under a name that stays. */
export const pageScript = (): Plugin[] => [
  {
    name: 'page-script-built',
    apply: 'build',
    buildStart() {
      this.emitFile({ type: 'chunk', id: resolve(SOURCE), fileName: 'pelmo.js' })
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
