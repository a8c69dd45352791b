// Runs all tests: lint, types, logic, journeys. `npm test -- logic` runs one of them.

import { findBrowser, findOtherEngines } from './browser.mjs'
import { writePhoneTypes } from './phoneTypes.mjs'
import { build, bundle, installPackages, run } from './setup.mjs'

installPackages()
const steps = {
  lint() {
    run('npx', ['biome', 'check', '--error-on-warnings', '.'])
    run('npx', ['knip', '--no-progress'])
  },
  types() {
    for (const project of ['.', writePhoneTypes()]) run('npx', ['tsc', '--noEmit', '-p', project])
  },
  logic: () => run('npx', ['vitest', 'run']),
  journeys() {
    const CHROMIUM = findBrowser({ isWindowless: true })
    const OTHER_ENGINES = findOtherEngines().join()
    build()
    bundle('--ssr', 'testing/openJourneyCloud.ts', '--outDir', 'dist/journeys')
    run('npx', ['playwright', 'test', ...process.argv.slice(3)], { env: { ...process.env, CHROMIUM, OTHER_ENGINES } })
  },
}
const wanted = process.argv[2]
if (wanted && !steps[wanted]) {
  console.error(`npm test -- ${Object.keys(steps).join(' | ')}`)
  process.exit(1)
}
for (const [name, step] of Object.entries(steps)) {
  if (wanted && name !== wanted) continue
  console.log(`\n— ${name}`)
  step()
}
