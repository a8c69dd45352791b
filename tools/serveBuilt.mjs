// Serves what was built.
import { pathToFileURL } from 'node:url'
import { claimedFolder } from './claimWorld.mjs'
import { noteAddress } from './running.mjs'
import { printAddresses, serve } from './serve.mjs'

const { BUILT = 'dist' } = process.env
/**
 * A relative `BUILT` counts from the project's root, where `setup.mjs` has moved this process.
 */
const cloud = await import(pathToFileURL(`${BUILT}/cloud/main.js`))
const port = await serve(() => {
  const opened = cloud.openCloud(claimedFolder, { isFresh: process.argv.includes('--fresh') })
  cloud.serveApp(opened.site, `${BUILT}/app`)
  return opened
})
// Noted once the port is open and the cloud attached: until then `readAddress` gives an empty
// text.
noteAddress(`http://localhost:${port}`)
printAddresses(cloud, port)
