// One process serves the app and its cloud.
import { createServer } from 'node:http'
import { networkInterfaces } from 'node:os'
import { getRequestListener } from '@hono/node-server'
import { listen } from './port.mjs'

/** Serves the cloud that `open` gives. The port comes first: a world that can't be served is not opened, nor erased. */
export async function serve(open) {
  const server = createServer()
  const port = await listen(server)
  const { site, connections } = open()
  server.on(
    'request',
    getRequestListener((request) => site.fetch(request)),
  )
  connections.attach(server)
  return port
}

export function printAddresses({ EVERYONES_CODE, numbersToTry }, port) {
  const near = Object.values(networkInterfaces())
    .flat()
    .find((address) => address.family === 'IPv4' && !address.internal)
  console.log(`
  Lumiq is open:   http://localhost:${port}
  a second person: http://localhost:${port}/?as=2${near ? `\n  on a phone here: http://${near.address}:${port}  (no microphone without https)` : ''}

  Sign in with any number and the code ${EVERYONES_CODE}. Numbers to try:
    ${numbersToTry.livedIn}  has lived here for a while
    ${numbersToTry.newcomer}  is new
    ${numbersToTry.banned}  is banned
    ${numbersToTry.child}  is locked for a child (1234 opens it)
    ${numbersToTry.partner}  loves the first one, and is offered a first top-up in another look
`)
}
