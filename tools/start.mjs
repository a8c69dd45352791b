// `npm start`: builds the app and its cloud, and serves both.
import './claimWorld.mjs'
import { installPackages } from './packages.mjs'
import { build } from './setup.mjs'

await installPackages()
console.log('Building …')
build()
await import('./serveBuilt.mjs')
