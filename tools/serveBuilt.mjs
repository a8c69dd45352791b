// Serves what was built, with a fresh world in a folder of its own.
import { greet, serve } from './serve.mjs'
import { root } from './setup.mjs'

export async function serveBuilt(folder, isFresh) {
  const cloud = await import(`file://${root}/dist/cloud/main.js`)
  const opened = cloud.openCloud(folder, { isFresh })
  cloud.serveApp(opened.site, 'dist/app')
  serve(opened).on('listening', () => greet(cloud))
}

if (process.env.CLOUD_FOLDER) await serveBuilt(process.env.CLOUD_FOLDER, true)
