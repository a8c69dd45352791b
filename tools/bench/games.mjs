// How soon a game stands in two windows, and a move on the other's board; and what games leave behind.
import { WebSocketServer } from 'ws'
import { countResources, leftAfter } from './kit/countResources.mjs'
import { untilAllIsGone } from './kit/leftBehind.mjs'
import { inTurns, times } from './kit/phone.mjs'
import { enter, openRoomsApp } from './kit/rooms.mjs'

const SIZE = 15

const gameIn = (page) => page.frames().find((frame) => frame.url().includes('/games/'))

/** By one clock for both windows: when a finger was lifted there. */
const lifted = (frame) =>
  frame.evaluate(
    () =>
      new Promise((done) => {
        const tell = ({ timeStamp }) => done(performance.timeOrigin + timeStamp)
        addEventListener('pointerup', tell, { once: true, capture: true })
      }),
  )

/** When there are so many of something. */
const drawn = (frame, selector, count) =>
  frame.evaluate(
    async ([what, wanted]) => {
      while (document.querySelectorAll(what).length !== wanted) await new Promise(requestAnimationFrame)
      await new Promise((painted) => setTimeout(painted))
      return performance.timeOrigin + performance.now()
    },
    [selector, count],
  )

/** The least that two pages need to show each other something: a socket, and a mark for each frame that comes. */
async function openBareSocket(frames) {
  const server = new WebSocketServer({ port: 0 })
  server.on('connection', (one) =>
    one.on('message', () => {
      for (const other of server.clients) if (other !== one) other.send('')
    }),
  )
  for (const frame of frames) {
    await frame.evaluate(async (port) => {
      const socket = new WebSocket(`ws://localhost:${port}`)
      const button = Object.assign(document.createElement('button'), { id: 'bare', onpointerup: () => socket.send('') })
      button.style.cssText = 'position: fixed; left: 0; top: 120px; width: 40px'
      socket.onmessage = () => document.body.append(document.createElement('i'))
      document.body.append(button)
      await new Promise((opened) => {
        socket.onopen = opened
      })
    }, server.address().port)
  }
  return server
}

/** Both play in turn; whoever has the turn also says something over the bare socket. */
async function measureMoves(pages) {
  const frames = pages.map(gameIn)
  for (const frame of frames) await frame.getByRole('button', { name: '加入游戏' }).click()
  await frames[0].getByText('轮到你了').waitFor()
  const server = await openBareSocket(frames)
  const marks = [0, 0]
  let stones = 0
  const took = await inTurns(
    21,
    async () => {
      const [from, to] = stones % 2 === 0 ? frames : frames.toReversed()
      await from.getByText('轮到你了').waitFor()
      const board = from.locator('svg.go')
      const { width } = await board.boundingBox()
      // Two apart, in rows that are two apart: nobody ever wins.
      const [column, row] = [(stones * 2) % 14, Math.floor(stones / 7) * 2]
      const [sent, shown] = [lifted(from), drawn(to, '.stone', ++stones)]
      await board.click({ position: { x: ((column + 0.5) * width) / SIZE, y: ((row + 0.5) * width) / SIZE } })
      return (await shown) - (await sent)
    },
    async () => {
      const at = stones % 2
      const [sent, shown] = [lifted(frames[1 - at]), drawn(frames[at], 'i', ++marks[at])]
      await frames[1 - at].locator('#bare').click()
      return (await shown) - (await sent)
    },
  )
  server.close()
  return took
}

async function openBoth(pages) {
  const standing = pages.map((page) => page.evaluate(() => globalThis.inside.boardStands()))
  const asked = await pages[0].evaluate(() => globalThis.inside.startGame())
  return Math.max(...(await Promise.all(standing))) - asked
}

const endGame = (page) => page.evaluate(() => globalThis.inside.endGame())

const openAndClose = (page, count) => times(count, async () => [await openBoth([page]), await endGame(page)])

/** People in a room in which nobody else speaks or writes, once they have seen a game there. */
async function enterWith(world, phones) {
  const roomId = Number((await world.tellCloud('rooms')).match(/^ *(\d+).*小满的交友房/m)[1])
  await world.tellCloud('crowd', String(roomId), '0', '0')
  const opened = await Promise.all(phones.map((phone) => openRoomsApp(world, phone, 'games')))
  const pages = opened.map(({ page }) => page)
  for (const page of pages) {
    await page.evaluate(() => globalThis.inside.skipHints())
    await enter(page, roomId)
  }
  await openBoth(pages)
  await endGame(pages[0])
  return pages
}

export default async function measureGames(world) {
  const pages = await enterWith(world, ['13800000001', '13800000005'])
  const [both, bare] = await inTurns(
    9,
    async () => {
      const took = await openBoth(pages)
      await endGame(pages[0])
      return took
    },
    async () => {
      await openBoth(pages) // the page needs a game to show
      const took = await Promise.all(pages.map((page) => page.evaluate(() => globalThis.inside.openBareGame())))
      await endGame(pages[0])
      return Math.max(...took)
    },
  )
  await openBoth(pages)
  const [move, frame] = await measureMoves(pages)
  for (const page of pages) await page.context().close()
  return [
    {
      what: "from 'yes' to the board in both windows",
      ours: both,
      unit: 'ms',
      beside: ['the same pages by themselves', bare],
      limit: bare + 200,
    },
    {
      what: "from a finger lifted to the stone on the other's board",
      ours: move,
      unit: 'ms',
      beside: ['a frame over a bare socket', frame],
      limit: frame + 50,
    },
  ]
}

export async function count(world) {
  const [page] = await enterWith(world, ['13800000001'])
  await openAndClose(page, 50)
  await untilAllIsGone(page)
  const before = await countResources(page)
  await openAndClose(page, 100)
  await untilAllIsGone(page)
  const after = await countResources(page)
  await page.context().close()
  return leftAfter('100 games', before, after)
}
