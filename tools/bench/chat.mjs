// Whether a chat of 10,000 messages behaves like one of 20, and how soon words reach the other window.
import { WebSocketServer } from 'ws'
import { leftBehind } from './kit/leftBehind.mjs'
import { fully, inTurns, median, openPart, openSignedIn, sideBySide, slowDown, times } from './kit/phone.mjs'
import { scrollMeter } from './kit/scrolling.mjs'

const LONG = 10_000
const SHORT = 20
const [MINE, OTHERS] = ['13800000001', '13800000005']
// The last two are in no room: a bar that tells of one comes later, and moves what is read.
const [ME, OTHER, CLOSE, KNOWN] = [10_001, 10_002, 10_114, 10_115]

/**
 * Calls a function of the page by its name and waits for its result. The page's function takes a
 * single argument, so name and input travel as one array, and both must be plain data.
 */
const ask = (page, name, ...input) => page.evaluate(([name, input]) => globalThis.inside[name](...input), [name, input])

async function openConnected(world, phone) {
  const opened = await openSignedIn(world, 'chat', phone)
  await ask(opened.page, 'connect')
  return opened
}

/** Lets two write to each other for a long time, and gives their newest words. */
async function fillChat(world, peer, count) {
  // The newest words are what follows the first colon and space of the answer: "done: hello" would
  // give "hello".
  const answer = await world.tellCloud('long-chat', `${peer}`, `${ME}`, `${fully(count)}`)
  return answer.slice(answer.indexOf(': ') + 2)
}

async function measureOpening(page, newest) {
  const open = async (peer) => {
    const took = await ask(page, 'openChat', peer, newest.get(peer))
    await ask(page, 'goBackAtRest')
    return took
  }
  // One opening goes uncounted, so that what is loaded or compiled only the first time doesn't
  // burden either side.
  await open(KNOWN)
  return inTurns(
    7,
    () => open(CLOSE),
    () => open(KNOWN),
  )
}

/** In chats that were read from their beginning. */
async function measureReceiving(page, newest) {
  const receiveIn = async (peer) => {
    await ask(page, 'openChat', peer, newest.get(peer))
    // At full speed while the whole chat is loaded, which isn't measured; the slower pace returns
    // before the first text comes in.
    await slowDown(page, 1)
    await ask(page, 'loadAll')
    await slowDown(page)
    const took = await times(9, async () => {
      await page.waitForTimeout(100)
      return ask(page, 'receive')
    })
    await ask(page, 'goBackAtRest')
    return median(took)
  }
  return [await receiveIn(CLOSE), await receiveIn(KNOWN)]
}

/** A server that only hands on what it hears. */
function startRelay() {
  const relay = new WebSocketServer({ port: 0 })
  relay.on('connection', (socket) =>
    socket.on('message', (text) => {
      // The sender is left out, so a window hears only what the other one says.
      for (const other of relay.clients) if (other !== socket) other.send(String(text))
    }),
  )
  return relay
}

async function measureTalking(world, mine) {
  const others = await openConnected(world, OTHERS)
  const relay = startRelay()
  for (const page of [mine, others.page]) await ask(page, 'openSocket', `ws://localhost:${relay.address().port}`)
  await Promise.all([ask(mine, 'showChat', OTHER), ask(others.page, 'showChat', ME)])
  await mine.waitForTimeout(1000)
  let count = 0
  // The listener starts first, or a quick text could arrive before anybody waits for it. Both
  // pages tell the time since the epoch, so their answers can be subtracted: said at 5,000 and
  // seen at 5,040 makes 40 ms. The counter makes each text new, as an older bubble with the same
  // words would count as seen at once.
  const talk = (say, hear) => async () => {
    const text = `${say} ${++count}`
    const heard = ask(others.page, hear, text)
    await mine.waitForTimeout(200)
    const said = await ask(mine, say, text)
    return (await heard) - said
  }
  // The first text is sent without being counted, as a warm-up.
  await talk('say', 'whenSeen')()
  const took = await inTurns(9, talk('say', 'whenSeen'), talk('sayPlainly', 'whenHeard'))
  relay.close()
  await others.context.close()
  await ask(mine, 'closeChat')
  return took
}

export default async function measureChat(world) {
  const newest = new Map([
    [CLOSE, await fillChat(world, CLOSE, LONG)],
    [KNOWN, await fillChat(world, KNOWN, SHORT)],
  ])
  const { context, page } = await openConnected(world, MINE)
  const [seen, bare] = await measureTalking(world, page)
  // Only now, since talking is measured at full speed. The second window is closed by then, and
  // takes no time from what follows.
  await slowDown(page)
  const [long, short] = await measureOpening(page, newest)
  const [received, receivedShort] = await measureReceiving(page, newest)
  await context.close()
  // Each limit is the plain figure of the same run plus an allowance, so a slow machine moves
  // both: if the short chat opens in 120 ms, the long one may take 150.
  return [
    {
      what: 'a chat of 10,000 shows its newest, 4 × slower',
      ours: long,
      unit: 'ms',
      beside: ['one of 20', short],
      limit: short + 30,
    },
    {
      what: 'a text that comes into it, 4 × slower',
      ours: received,
      unit: 'ms',
      beside: ['into one of 20', receivedShort],
      limit: receivedShort + 20,
    },
    {
      what: "from the tap on send to the other's screen",
      ours: seen,
      unit: 'ms',
      beside: ['over a bare socket', bare],
      limit: bare + 50,
    },
  ]
}

/** Reading back through a long chat, beside a list of as many people. */
async function countReading(world) {
  const newest = await fillChat(world, CLOSE, LONG)
  const [chat, people] = await Promise.all([
    openConnected(world, MINE),
    openPart(world, 'list', `count=${fully(LONG)}`),
  ])
  await ask(chat.page, 'openChat', CLOSE, newest)
  await ask(people.page, 'showPeople')
  // Jumps are counted before the scroll meter is set up, and with no tolerance: a single row that
  // moves otherwise exceeds the limit of 0.
  const jumps = await ask(chat.page, 'countJumps', fully(3000))
  const [work, plain] = await sideBySide(5, await scrollMeter(chat.page), await scrollMeter(people.page))
  for (const { context } of [chat, people]) await context.close()
  return [
    { what: 'rows that jump while a thumb reads back', ours: jumps, unit: '', limit: 0 },
    {
      what: 'main thread for 1,000 pixels of a chat of 10,000',
      ours: work,
      unit: 'ms',
      beside: ['of 10,000 people', plain],
      limit: plain * 2,
    },
  ]
}

/**
 * Each round ends as it began, with the chat closed, so what stays in the page after it was left
 * behind by the chat.
 */
async function countLeft(world) {
  const newest = await fillChat(world, KNOWN, SHORT)
  const { context, page } = await openConnected(world, MINE)
  const figures = await leftBehind(page, 'chats', async () => {
    await ask(page, 'openChat', KNOWN, newest)
    await ask(page, 'closeChat')
    await page.waitForTimeout(20)
  })
  await context.close()
  return figures
}

/**
 * The bench runs these apart from the default measure, after all timed ones and each in a world of
 * its own. That is why each fills its chat and signs in anew.
 */
export const count = [countReading, countLeft]
