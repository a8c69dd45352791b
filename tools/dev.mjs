// Serves the app and its cloud for development: edits of both take effect at once.
import { createServer } from 'node:http'
import { cloudFolder, installPackages } from './setup.mjs'

installPackages()
const { getRequestListener } = await import('@hono/node-server')
const { createServer: createVite } = await import('vite')
const { listen, printAddresses } = await import('./serve.mjs')

const server = createServer()
const vite = await createVite({ appType: 'spa', server: { middlewareMode: true, ws: { server } } })
let cloud
let detach
async function load() {
  const code = await vite.ssrLoadModule('/cloud/main.ts')
  await cloud?.close()
  detach?.()
  cloud = code.openCloud(cloudFolder, { isFresh: !cloud && process.argv.includes('--fresh') })
  detach = cloud.lines.attach(server)
  return code
}
const code = await load()
vite.watcher.on('change', (path) => path.includes('/cloud/') && load().catch(console.error))

/** The first folder of an address. */
const placeOf = (path) => path.split(/[/?]/)[1]
const isForCloud = (url) => cloud.site.routes.some(({ path }) => placeOf(path) === placeOf(url))
server.on('request', (request, response) => {
  if (isForCloud(request.url)) return getRequestListener((asked) => cloud.site.fetch(asked))(request, response)
  vite.middlewares(request, response)
})
listen(server).on('listening', () => printAddresses(code))
