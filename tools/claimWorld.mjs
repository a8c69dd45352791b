// Imported first by whatever opens the world: nothing is installed, built or erased under a Lumiq that runs already, nor
// where this machine could not go on.

import { checkPort } from './port.mjs'
import { holdWorld, isRunning, readAddress } from './running.mjs'
import { checkFolders, cloudFolder, endWith } from './setup.mjs'
import { runningTrouble, wordsTrouble } from './troubles.mjs'

endWith(wordsTrouble(process.argv.slice(2), process.env))
if (await isRunning()) endWith(runningTrouble(readAddress()))
checkFolders(cloudFolder, 'dist', '.vite', 'node_modules')
await checkPort()
if (!(await holdWorld())) endWith(runningTrouble(readAddress()))

/** The folder of the world, for whoever opens it: it is this process's alone. */
export const claimedFolder = cloudFolder
