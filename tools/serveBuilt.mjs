// Serves what was built.
import { printAddresses, serve } from './serve.mjs'
import { cloudFolder, root } from './setup.mjs'

const cloud = await import(`file://${root}/dist/cloud/main.js`)
const opened = cloud.openCloud(cloudFolder, { isFresh: process.argv.includes('--fresh') })
cloud.serveApp(opened.site, 'dist/app')
serve(opened).on('listening', () => printAddresses(cloud))
