/*
 * Lets people into the games: it lists them, finds a room for one, hands out codes and serves each
 * game's page. A code is stored in `gameCodes` with its owner, its end and no room yet, and the
 * page then connects with it. Pages are served on the site and the rest through the API, while the
 * residents' deeds are only passed on.
 */
import { randomUUID } from 'node:crypto'
import type { Hono } from 'hono'
import { html, raw } from 'hono/html'
import { RoomGameModel } from '../../src/models/game'
import { int, long, text } from '../../src/models/Model'
import { openRoomsFor } from '../rooms/roomLists'
import { answer, type CloudModule, refuse } from '../server/http'
import type { Table } from '../store/Table'
import { askedLanguage, tr } from '../texts'
import { findRoomToPlay } from './findRoomToPlay'
import { gameById, games } from './games'
import { gameDeeds } from './residentPlayers'

// Games for two, played in rooms.

declare module '../World' {
  interface World {
    /** Codes with which pages of games connect. Each is for one person, and for the first room where it is used. */
    gameCodes: Table<{ userId: number; roomId: number | null; until: number }, string>
  }
}

const HOUR_MS = 3_600_000

// Without an origin the page can't read anything of the app, or of other pages.
const LOCKED_IN = { 'Content-Security-Policy': 'sandbox allow-scripts' }

const servePages = (site: Hono) =>
  site.get('/games/:id', async (c) => {
    const id = c.req.param('id')
    // At most 19 digits reach `BigInt`, which would throw on `abc`. A malformed id and an unknown
    // one both end in "not found".
    const game = /^\d{1,19}$/.test(id) && gameById(BigInt(id))
    if (!game) return c.notFound()
    const { default: script } = await game.page()
    // `raw` keeps `html` from escaping `<` and `&` in the script, which would break it.
    return c.html(
      html`<!doctype html>
<html lang="${askedLanguage()}"><head><meta charset="utf-8"><meta name="viewport" content="width=device-width, initial-scale=1">
<meta name="color-scheme" content="dark"><title>${tr(game.name)}</title></head>
<body><script type="module">${raw(script)}</script></body></html>`,
      200,
      LOCKED_IN,
    )
  })

export const roomGames: CloudModule = {
  tables: ['gameCodes'],
  deeds: gameDeeds,
  serveSite: servePages,

  serve(api, world) {
    api.get('/v1/game/sud/list', {}, () =>
      answer({
        list: games.map(({ id, name, icon }) =>
          RoomGameModel.whole({
            gameId: id,
            name: tr(name),
            icon: `cloud:/pictures/tile/${icon}.webp`,
            homeIcon: `cloud:/pictures/game/${icon}.webp`,
          }),
        ),
      }),
    )

    /** A room with a place in this game; 0: there is none now. */
    api.post('/v1/room/game/match', { game_id: long }, (me, { gameId }) => {
      const roomIds = openRoomsFor(world, me.id).map(({ id }) => id)
      return answer({ room_id: findRoomToPlay(world, me.id, gameById(gameId), roomIds)?.id ?? 0 })
    })

    api.post('/v1/game/sud/code', { uid: text, expire_duration: int }, (me, { uid, expireDuration }) => {
      if (uid !== String(me.id)) return refuse('请求格式错误')
      // Zero or less means a full hour, and nothing lasts longer: 60,000 stays as it is, 7,200,000
      // becomes 3,600,000.
      const duration = Math.min(expireDuration > 0 ? expireDuration : HOUR_MS, HOUR_MS)
      const [code, until] = [randomUUID(), Date.now() + duration]
      // Expired codes are cleared here only when a new one is made, so one found in the table may
      // be too old: compare `until`.
      for (const old of world.gameCodes.keys())
        if (world.gameCodes.get(old)!.until < Date.now()) world.gameCodes.remove(old)
      world.gameCodes.put(code, { userId: me.id, roomId: null, until })
      return answer({ code, expire_date: until })
    })
  },
}
