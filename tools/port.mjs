// The port that the app and its cloud are served on.
import { createServer } from 'node:net'
import { endWith } from './setup.mjs'
import { portIn, portTrouble } from './troubles.mjs'

const { PORT } = process.env

/** Opens the port, or ends with a sentence. Gives its number. */
export async function listen(server) {
  endWith(portTrouble(PORT))
  const code = await new Promise((tell) => {
    server.once('error', (error) => tell(error.code))
    server.listen(portIn(PORT), () => tell(null))
  })
  endWith(portTrouble(PORT, code))
  return server.address().port
}

/** Ends with a sentence where the port can't be opened. */
export async function checkPort() {
  const server = createServer()
  await listen(server)
  await new Promise((closed) => server.close(closed))
}
