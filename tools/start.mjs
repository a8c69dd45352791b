// `npm start`: builds the app and its cloud, and serves both.
import './claimWorld.mjs'
import { build, installPackages } from './setup.mjs'

installPackages()
console.log('Building …')
build()
await import('./serveBuilt.mjs')
