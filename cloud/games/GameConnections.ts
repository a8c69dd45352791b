/*
 * Ties the sockets of game pages to the tables in rooms. A page is recognised by its code before
 * its connection opens; after that, each thing it asks for runs through `change`, as one step of
 * the world on its room's table. Asking only changes the table: the new state reaches the pages
 * through `update`, which this class leaves to others to call. Each page gets its own view, with
 * its own seat, result and language.
 */
import type { Namespace, Socket } from 'socket.io'
import { readJson, writeJson } from '../../src/models/json'
import { Model, text } from '../../src/models/Model'
import { residentsNow } from '../residents/later'
import { liveRoom } from '../rooms/liveRoom'
import type { Room } from '../rooms/Room'
import { smallFace } from '../server/addresses'
import { languageIn, translateMarked } from '../texts'
import type { World } from '../World'
import type { GameTable } from './GameTable'
import { gameById } from './games'
import { changeTable, currentGame } from './gameTables'
import type { TableView } from './TableView'

/** The connections to the pages of games. Each page is sent the state of its table, and asks for its person's moves. */
export class GameConnections {
  /**
   * One entry for each open connection, so a person with two pages is in here twice.
   */
  private viewers = new Set<Viewer>()

  constructor(
    private world: World,
    service: Namespace,
  ) {
    service.use((socket, next) => {
      // A string is the reason for a refusal and becomes the connection's error. So the
      // 'connection' handler below only meets real viewers.
      const viewer = this.recognise(socket)
      socket.data.viewer = viewer
      next(typeof viewer === 'string' ? new Error(viewer) : undefined)
    })
    service.on('connection', (socket) => this.open(socket.data.viewer))
  }

  /** Sends everybody who looks at a table its new state. */
  update(room: Room) {
    // Somebody who has left the room may still be connected; they are sent nothing more.
    for (const viewer of this.viewers) if (viewer.room === room && room.inside.has(viewer.userId)) this.show(viewer)
  }

  private show({ socket, userId, room, gameId, url, language }: Viewer) {
    const { game, table } = currentGame(this.world, room) ?? {}
    if (!table || game !== gameById(gameId)) return // the app is about to close this page
    // The outcome names people by id. It is held back here and sent as `result`, with nicknames.
    const { outcome, ...shown } = table.shown(residentsNow(this.world))
    const personOf = (id: number) => this.world.people.get(id) ?? { nickname: '', avatar: '' }
    const players = table.players.map((player) => {
      if (!player) return null
      const { nickname, avatar } = personOf(player.userId)
      const { isReady, isAway } = player
      return { nickname, avatar: smallFace(avatar, url), isReady, isAway, hasWon: outcome?.winner === player.userId }
    })
    // Stays null until a game has ended. For `hasWon`, who only watched gets null, while a loser
    // and both players of a draw get false.
    const result = outcome && {
      winner: outcome.winner === null ? null : personOf(outcome.winner).nickname,
      hasWon: outcome.players.includes(userId) ? outcome.winner === userId : null,
      by: outcome.by,
    }
    const mySeat = table.seatOf(userId)
    const myMoves = mySeat === null ? 0 : table.players[mySeat]!.moves
    const view: TableView = { players, mySeat, myMoves, result, ...shown }
    // Going through JSON lets marked texts at any depth of the view be translated at once, for
    // this viewer's language.
    socket.emit('table', readJson(translateMarked(writeJson(view), language)))
  }

  /** Who opens a page, or why they may not. */
  private recognise(socket: Socket): Viewer | 'expired' | 'outside' {
    const { code, room: roomId, game } = GameHandshake.fromJson(socket.handshake.auth)
    const known = this.world.gameCodes.get(code)
    if (!known || known.until < Date.now()) return 'expired'
    // Must come before the lines below: `BigInt` throws on text that is no number, and the room
    // has to exist before it is made live.
    if (!this.world.rooms.has(Number(roomId)) || !/^\d{1,19}$/.test(game)) return 'outside'
    const room = liveRoom(this.world, Number(roomId))
    if (!room.inside.has(known.userId) || (known.roomId ?? room.id) !== room.id) return 'outside'
    // A code without a room is bound to the first one it opens. From then on the check above
    // refuses it in every other room.
    if (known.roomId === null) this.world.step(() => void this.world.gameCodes.change(code, { roomId: room.id }))
    const url = `http://${socket.handshake.headers.host}/`
    const language = languageIn(socket.handshake.headers['accept-language'])
    return { socket, userId: known.userId, room, gameId: BigInt(game), url, language }
  }

  private open(viewer: Viewer) {
    const { socket, userId, room } = viewer
    this.viewers.add(viewer)
    for (const [name, ask] of Object.entries(asks)) {
      // The reply function is expected in third place. A page has to send both `about` and
      // `after`, even where they mean nothing, or its callback lands in one of those.
      socket.on(name, (about: unknown, after: unknown, reply: unknown) => {
        const isDone =
          room.inside.has(userId) && this.change(room, (table, now) => ask(table, userId, now, about, after))
        if (typeof reply === 'function') reply({ errorCode: isDone ? 0 : 1 })
      })
    }
    socket.on('disconnect', (reason) => {
      this.viewers.delete(viewer)
      // The viewer was deleted just before, so this finds only other pages. While one is left in
      // the same room, the person does not count as away.
      const hasAnotherPage = [...this.viewers].some((other) => other.userId === userId && other.room === room)
      // Socket.IO's reasons 'client namespace disconnect' and 'server namespace disconnect' mean
      // that one side closed on purpose. Others, such as 'transport close' or 'ping timeout',
      // count as a cut, which can earn extra time.
      if (!hasAnotherPage) this.change(room, (table) => table.goAway(userId, !reason.includes('namespace')))
    })
    // `comeBack` gives false for those who watch or were not away. No change to the table will
    // bring them its state, so it is sent directly.
    if (!this.change(room, (table, now) => table.comeBack(userId, now))) this.show(viewer)
  }

  // A value that is no move at all is refused like a wrong one.
  private change(room: Room, change: (table: GameTable, now: number) => boolean): boolean {
    const { world } = this
    // Sockets may still disconnect after the world has closed, and nothing may be changed then.
    if (world.isClosed) return false
    try {
      return world.step(() => changeTable(world, room, change))
    } catch (error) {
      if (error instanceof TypeError) return false
      throw error
    }
  }
}

declare module '../World' {
  interface World {
    /** The connections to games that are open now; undefined while the cloud starts. */
    gameConnections: GameConnections | undefined
  }
}

/** What a page sends to connect: its code, its room and its game. */
class GameHandshake extends Model('GameHandshake', { code: text, room: text, game: text }) {}

/** One page that shows a game. */
interface Viewer {
  socket: Socket
  userId: number
  room: Room
  gameId: bigint
  url: string
  language: string
}

/** What a page may ask for. */
type Change = (table: GameTable, me: number, now: number, about: unknown, after: unknown) => boolean
const asks: Readonly<Record<string, Change>> = {
  // Only a literal true lets them take an absent player's place; any other value asks for an empty
  // seat.
  in: (table, me, _now, replaces) => table.sit(me, replaces === true),
  out: (table, me) => table.stand(me),
  giveUp: (table, me) => table.giveUp(me),
  ready: (table, me, now) => table.getReady(me, now),
  move: (table, me, now, move, after) => table.play(me, move, now, after),
}
