// Serves the app and its cloud for development: edits of both take effect at once.
import { createServer } from 'node:http'
import { claimedFolder } from './claimWorld.mjs'
import { installPackages } from './packages.mjs'
import { listen } from './port.mjs'
import { noteAddress } from './running.mjs'

await installPackages()
const { getRequestListener } = await import('@hono/node-server')
const { createServer: createVite } = await import('vite')
const { printAddresses } = await import('./serve.mjs')

const server = createServer()
let loading = Promise.resolve()
const reloadedCloud = {
  name: 'reloaded-cloud',
  // Also for files that the cloud shares with the app, such as models.
  hotUpdate({ modules }) {
    if (this.environment.name !== 'ssr' || modules.length === 0) return
    // One after the other: several files may be saved at once, and a world is open once only.
    loading = loading.then(load).catch(console.error)
  },
}
const vite = await createVite({
  appType: 'spa',
  plugins: [reloadedCloud],
  server: { middlewareMode: true, ws: { server } },
})
let cloud
let detach
let port
async function load() {
  const code = await vite.ssrLoadModule('/cloud/main.ts')
  await cloud?.close()
  detach?.()
  port ??= await listen(server) // before a world is erased that can't be served
  cloud = code.openCloud(claimedFolder, { isFresh: !cloud && process.argv.includes('--fresh') })
  detach = cloud.connections.attach(server)
  return code
}
const code = await load()

/** The first folder of an address. */
const placeOf = (path) => path.split(/[/?]/)[1]
const isForCloud = (url) => cloud.site.routes.some(({ path }) => placeOf(path) === placeOf(url))
server.on('request', (request, response) => {
  if (isForCloud(request.url)) return getRequestListener((asked) => cloud.site.fetch(asked))(request, response)
  vite.middlewares(request, response)
})
noteAddress(`http://localhost:${port}`)
printAddresses(code, port)
