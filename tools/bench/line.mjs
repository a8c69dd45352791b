// How soon what somebody writes stands on the screen of another.
import { Server } from 'socket.io'
import { inTurns, openSignedIn } from './kit/phone.mjs'

/** Two people who know each other: whoever writes first to a stranger greets. */
const PEOPLE = [
  { phone: '13800000001', id: 10_001 },
  { phone: '13800000005', id: 10_002 },
]

/** A server that only hands over what it hears. */
async function openBareServer() {
  const server = new Server({ transports: ['websocket'] })
  server.on('connection', (one) => one.on('say', (words) => one.broadcast.emit('said', words)))
  // Port 0 lets the system pick a free one, which the address then reads back.
  server.listen(0)
  return { server, address: `http://localhost:${server.httpServer.address().port}` }
}

/** By one clock for both windows. */
const tapped = (page) =>
  page.evaluate(
    () =>
      new Promise((done) => {
        // An event's time counts from the start of its own page. With `timeOrigin` added, it can
        // be compared with the time of the other window.
        const tell = ({ timeStamp }) => done(performance.timeOrigin + timeStamp)
        addEventListener('click', tell, { once: true, capture: true })
      }),
  )

const seen = (page, words) =>
  page.evaluate(async (text) => {
    const isThere = () => [...document.querySelectorAll('p')].some((one) => one.textContent === text)
    while (!isThere()) await new Promise(requestAnimationFrame)
    // The frame's callback runs before the frame is painted, so the clock is read one task later.
    await new Promise((painted) => setTimeout(painted))
    return performance.timeOrigin + performance.now()
  }, words)

/**
 * Opens a chat between the two, each in a window of their own, and sends by turns through the app
 * and over the bare socket. Both ways are timed from the click in the first window to the words in
 * the second.
 */
export default async function measureLine(world) {
  const { server, address } = await openBareServer()
  const windows = []
  for (const [at, { phone }] of PEOPLE.entries()) {
    const opened = await openSignedIn(world, 'line', phone)
    // The peer is the other one: 1 - 0 gives the second person, 1 - 1 the first.
    await opened.page.evaluate((peer) => globalThis.inside.openChat(peer), PEOPLE[1 - at].id)
    await opened.page.getByRole('textbox').waitFor()
    await opened.page.evaluate((url) => globalThis.inside.openBareSocket(url), address)
    windows.push(opened)
  }
  const [from, to] = windows.map(({ page }) => page)

  let written = 0
  async function clock(prepare, button) {
    // New words each time, or `seen` would find those of an earlier round and settle at once.
    const words = `第${++written}句`
    await prepare(words)
    // Both begin to wait before the tap, since a listener added later would miss the click.
    const [sent, shown] = [tapped(from), seen(to, words)]
    await button().tap()
    return (await shown) - (await sent)
  }
  const [ours, plain] = await inTurns(
    21,
    () =>
      clock(
        (words) => from.getByRole('textbox').fill(words),
        () => from.getByRole('button', { name: '发送', exact: true }),
      ),
    () =>
      clock(
        (words) =>
          from
            .getByRole('button', { name: 'PLAIN' })
            .evaluate((button, value) => Object.assign(button, { value }), words),
        () => from.getByRole('button', { name: 'PLAIN' }),
      ),
  )
  for (const { context } of windows) await context.close()
  await server.close()
  return [
    {
      what: "from the tap on send to the other's screen",
      ours,
      unit: 'ms',
      beside: ['over a bare socket', plain],
      limit: plain + 50,
    },
  ]
}
