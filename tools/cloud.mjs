// Runs a command in the running cloud: npm run cloud -- ban 13800000001
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { isRunning, readAddress } from './running.mjs'
import { checkFolders, cloudFolder, endWith } from './setup.mjs'
import { runningTrouble } from './troubles.mjs'

// The key goes to nobody but the world's own cloud.
if (!(await isRunning())) endWith('Lumiq does not run. Start it first: npm start')
const address = readAddress()
if (!address) endWith(runningTrouble(address))
checkFolders(cloudFolder)
const answer = await fetch(`${address}/command`, {
  method: 'POST',
  headers: {
    Authorization: readFileSync(join(cloudFolder, 'command.key'), 'utf8'),
    'Content-Type': 'application/json',
  },
  body: JSON.stringify(process.argv.slice(2)),
})
console.log(await answer.text())
process.exitCode = answer.ok ? 0 : 1
