// One process serves the app and its cloud.
import { createServer } from 'node:http'
import { networkInterfaces } from 'node:os'
import { getRequestListener } from '@hono/node-server'

const port = Number(process.env.PORT ?? 8080)

/** Serves a built cloud. */
export function serve({ site, lines }) {
  const server = createServer(getRequestListener((request) => site.fetch(request)))
  lines.attach(server)
  return listen(server)
}

/** Opens the port, or ends with a hint when it is taken. */
export function listen(server) {
  server.on('error', (error) => {
    console.error(error.code === 'EADDRINUSE' ? `Port ${port} is taken. Choose another: PORT=8081 npm start` : error)
    process.exit(1)
  })
  return server.listen(port)
}

export function printAddresses({ EVERYONES_CODE, numbersToTry }) {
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
