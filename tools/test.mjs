// Runs all tests: lint, types, logic, benches, journeys. `npm test -- logic` runs one of them, and `npm test -- logic Foo` the files called so.

import { findBrowser, findOtherEngines } from './browser.mjs'
import { installPackages } from './packages.mjs'
import { writePhoneTypes } from './phoneTypes.mjs'
import { buildBench, buildTested, bundle, checkFolders, endWith, root, runPackage, TESTED } from './setup.mjs'
import { logicTrouble, testTrouble } from './troubles.mjs'

const [wanted, ...files] = process.argv.slice(2)
const steps = {
  lint() {
    runPackage('@biomejs/biome/bin/biome', 'check', '--error-on-warnings', '.')
    runPackage('knip/bin/knip.js', '--no-progress')
  },
  types() {
    for (const project of ['.', writePhoneTypes()]) runPackage('typescript/bin/tsc', '--noEmit', '-p', project)
  },
  logic: () => runPackage('vitest/vitest.mjs', 'run', ...files),
  /** Whether all is still there that benches measure. */
  async benches() {
    await buildBench()
    runPackage('@playwright/test/cli.js', 'test', '--config', 'tools/bench/kit/trial.config.ts', ...files)
  },
  async journeys() {
    process.env.OTHER_ENGINES = findOtherEngines().join()
    await buildTested()
    bundle('--ssr', 'testing/openJourneyCloud.ts', '--outDir', `${TESTED}/journeys`)
    runPackage('@playwright/test/cli.js', 'test', ...files)
  },
}
endWith(testTrouble(wanted, Object.keys(steps)))
checkFolders('dist', '.vite', 'node_modules', 'test-results')
await installPackages()
// What is missing is said first, and not after minutes.
if (!wanted || wanted === 'logic') endWith(logicTrouble(root))
if (!wanted || ['benches', 'journeys'].includes(wanted)) process.env.CHROMIUM = findBrowser({ isWindowless: true })
for (const [name, step] of Object.entries(steps)) {
  if (wanted && name !== wanted) continue
  console.log(`\n— ${name}`)
  await step()
}
