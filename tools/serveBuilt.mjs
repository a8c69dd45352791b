// Serves what was built.
import './claimWorld.mjs'
import { pathToFileURL } from 'node:url'
import { noteAddress } from './running.mjs'
import { printAddresses, serve } from './serve.mjs'
import { cloudFolder } from './setup.mjs'

const { BUILT = 'dist' } = process.env
const cloud = await import(pathToFileURL(`${BUILT}/cloud/main.js`))
const port = await serve(() => {
  const opened = cloud.openCloud(cloudFolder, { isFresh: process.argv.includes('--fresh') })
  cloud.serveApp(opened.site, `${BUILT}/app`)
  return opened
})
noteAddress(`http://localhost:${port}`)
printAddresses(cloud, port)
