import { build, installPackages } from './setup.mjs'

installPackages()
console.log('Building …')
build()
await import('./serveBuilt.mjs')
