import { build, installPackages } from './setup.mjs'

installPackages()
console.log('Building …')
build()
const { serveBuilt } = await import('./serveBuilt.mjs')
await serveBuilt('.local', process.argv.includes('--fresh'))
