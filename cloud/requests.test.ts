/*
 * Throws wrong and odd input at what the cloud opens: the endpoints of the API, the other routes
 * and the socket services. The tests take these from the running cloud, through `endpointsOf`,
 * `site.routes` and `connections.services`, not from a list of their own. Those of the API compare
 * `recordsOf` before and after, to find changes that should not have happened. `start` sets up a
 * cloud for each test, with `come` for people and `ask` for requests.
 */
import { get } from 'node:http'
import { io } from 'socket.io-client'
import { expect, onTestFinished, test, vi } from 'vitest'
import { AudioHandshake } from '../src/models/audio'
import { type FieldTypeOrModel, fits } from '../src/models/fieldTypes'
import { ImHandshake } from '../src/models/im'
import { writeJson } from '../src/models/json'
import { askEndpoint, type Endpoint, endpointsOf } from '../testing/endpoints'
import { startTestCloud } from '../testing/startTestCloud'
import { games } from './games/games'
import { modules } from './modules'
import { issueToken } from './people/account'
import { endLogins } from './people/logins'
import { addPerson, type Person } from './people/people'
import { livedInId } from './people/seededPeople'
import { enter, letIn, liveRoom } from './rooms/liveRoom'
import type { World } from './World'

/**
 * A snapshot of the modules' tables as text, under table and key. Being text, it doesn't change
 * along with the records, so it can be compared with a later one.
 */
const recordsOf = (world: World) =>
  new Map(
    Object.values(modules)
      .flatMap(({ tables = [] }) => tables)
      .flatMap((name) => world[name].entries().map(([key, value]) => [writeJson([name, key]), writeJson(value)])),
  )

async function start() {
  const cloud = await startTestCloud()
  const { world, site } = cloud
  let count = 0

  /** Somebody with a phone of their own, and the token of their login. */
  const come = (known: Partial<Person> = {}) =>
    world.step(() => {
      // The count makes each number new: the first is 16600000001, eleven digits.
      const phone = `166${String(++count).padStart(8, '0')}`
      const looks = { nickname: '路人', gender: 1, isRegistered: true, isRealNameKnown: true, phone }
      // If nobody is found under the id, a person is added with these looks, which `known` can
      // override.
      const person = world.people.get(known.id ?? 0) ?? addPerson(world, { ...looks, ...known })
      return { id: person.id, token: issueToken(world, person).accessToken }
    })

  const ask = (endpoint: Endpoint, token: string, asked?: object) => askEndpoint(site, endpoint, token, asked)
  return { ...cloud, come, ask, endpoints: endpointsOf(world) }
}

test('whatever an endpoint asks for, a value of another type is refused and changes nothing', async () => {
  const { world, endpoints, come, ask } = await start()
  const { token } = come({ id: livedInId })
  const before = recordsOf(world)
  const statuses: Record<string, number> = {}
  for (const endpoint of endpoints) {
    for (const [key, of] of Object.entries(endpoint.fields)) {
      // A query carries only text, so one wrong text is enough for GET; a JSON body can also hold
      // a number, an object or a list.
      for (const value of endpoint.method === 'GET' ? ['x'] : ['x', 5, {}, [null]]) {
        // A text field takes 'x', for one, so there it would be no mistake to refuse.
        if (fits(of, value)) continue
        const { status } = await ask(endpoint, token, { [key]: value })
        statuses[`${endpoint.method} ${endpoint.path} ${key}: ${writeJson(value)}`] = status
      }
    }
  }
  // Guards against an empty run: if no fields were found, the comparisons below would pass without
  // a single request.
  expect(Object.keys(statuses).length).toBeGreaterThan(100)
  expect(Object.entries(statuses).filter(([, status]) => status !== 400)).toEqual([])
  expect(recordsOf(world)).toEqual(before)
})

test('nobody is answered without a login, or after it has ended', async () => {
  const { world, endpoints, come, ask } = await start()
  const { id, token } = come()
  // Ended only after the token was issued, so that the token is one that used to work.
  world.step(() => endLogins(world, id))
  const before = recordsOf(world)
  const closed = endpoints.filter(({ isOpen }) => !isOpen)
  // No token, one whose login has ended, one that names a real person with a made-up rest, and a
  // very long one.
  for (const wrong of ['', token, `${livedInId}.x`, 'x'.repeat(10_000)]) {
    // Gives false for a 401 in the body and the path otherwise, so that a failure names the
    // endpoints.
    const answered = await Promise.all(
      closed.map(async (endpoint) => (await (await ask(endpoint, wrong)).json()).status !== 401 && endpoint.path),
    )
    expect(answered.filter(Boolean)).toEqual([])
  }
  expect(recordsOf(world)).toEqual(before)
})

/**
 * Its length is also the measure at the end of the next test: a record longer than this counts as
 * having stored it.
 */
const LONG = '长'.repeat(50_000)
const ODD_TEXTS = ['', LONG, '\u0000n5', '\uE000constructor\uE000', 'constructor', '../../x']
const ODD_NUMBERS = [-1, 0, 1e300, Number.MAX_SAFE_INTEGER]
/** What people hear of others: it may change with each of their words. */
const NEWS = ['messageLogs', 'conversations', 'unread']
/** A like of a stranger gives them experience. */
const withoutExp = (record = '') => record.replace(/"exp":\d+/, '')

test('whatever somebody asks for, the cloud answers, and what is not theirs stays as it was', async () => {
  const { world, endpoints, come, ask } = await start()
  // Watches without silencing: errors are still printed, and the last line of the test wants none.
  const trouble = vi.spyOn(console, 'error')
  const room = liveRoom(world, world.ownRooms.get(livedInId)!)
  const before = recordsOf(world)
  // Of each table something that belongs to them.
  const theirs = Object.values(modules).flatMap(({ tables = [] }) =>
    tables.flatMap((name) => {
      // One record of each table is enough: the first whose key or value mentions `livedInId`.
      const record = [...before].find(
        (one) => one[0].startsWith(`["${name}"`) && one.join().includes(String(livedInId)),
      )
      // Takes the first five-digit number that starts with 2 as an id to meddle with: 20017
      // matches, 120017 doesn't, because `\b` wants the number to begin and end there. A table
      // without one adds nothing.
      return record?.join().match(/\b2\d{4}\b/)?.[0] ?? []
    }),
  )
  const numbers = [...new Set([livedInId, ...theirs.map(Number)]), ...ODD_NUMBERS]
  /** What an honest app could send. */
  const usual: Record<string, unknown> = { room_id: room.id, birthday: 9e11, gender: 1, title: '派对' }
  // The first value that fits the field: `usual` goes first, so `room_id` gets the live room,
  // while another number gets `livedInId`. Undefined if nothing fits.
  const usualFor = (key: string, of: FieldTypeOrModel<unknown>) =>
    [usual[key], livedInId, '你好', true, [livedInId], ['你好'], [{}]].find((value) => fits(of, value))

  const [failed, strangers]: [string[], number[]] = [[], []]
  for (const endpoint of endpoints) {
    // A new person for each endpoint, so that what one call does to them can't spoil the next.
    const { id, token } = come()
    strangers.push(id)
    world.step(() => enter(world, room, id))
    const fields = Object.entries(endpoint.fields)
    const honest = Object.fromEntries(fields.map(([key, of]) => [key, usualFor(key, of)]))
    // Only one field is odd at a time. The others stay honest, so that the request isn't refused
    // for them before the odd value is used. LONG by itself isn't sent with GET.
    const odd = fields.flatMap(([key, of]) =>
      [...numbers, ...ODD_TEXTS, ...ODD_TEXTS.map((text) => [text]), ...ODD_TEXTS.map((url) => [{ url }])]
        .filter((value) => fits(of, value) && !(endpoint.method === 'GET' && value === LONG))
        .map((value) => ({ ...honest, [key]: value })),
    )
    for (const asked of [honest, ...odd]) {
      const { status } = await ask(endpoint, token, asked)
      if (status >= 500) failed.push(`${endpoint.method} ${endpoint.path} ${writeJson(asked).slice(0, 200)}`)
    }
  }
  expect(failed).toEqual([])

  const isStrangers = (text: string) => strangers.some((id) => text.includes(String(id)))
  const after = recordsOf(world)
  // Starts from the old records, so new ones don't count. A deleted one can: its `now` is
  // undefined, which `withoutExp` turns into an empty text. A record that mentions a stranger
  // before or after is taken for their own doing, such as entering the room.
  const changed = [...before].flatMap(([key, value]) => {
    const now = after.get(key)
    const isTheirs =
      withoutExp(now) !== withoutExp(value) && !NEWS.includes(JSON.parse(key)[0]) && !isStrangers(key + value + now)
    return isTheirs ? [{ key, value, now }] : []
  })
  expect(changed).toEqual([])
  expect([...after].filter(([key, value]) => key.length + value.length > LONG.length).map(([key]) => key)).toEqual([])

  // So far an answer could be a refusal. Here the person whose data it is must get a 200 from each
  // GET.
  const { token } = come({ id: livedInId })
  for (const endpoint of endpoints.filter(({ method }) => method === 'GET')) {
    const honest = Object.fromEntries(Object.entries(endpoint.fields).map(([key, of]) => [key, usualFor(key, of)]))
    expect([endpoint.path, (await ask(endpoint, token, honest)).status]).toEqual([endpoint.path, 200])
  }
  expect(trouble).not.toHaveBeenCalled()
})

test('whatever is opened besides, and whatever is sent there, is answered', async () => {
  const { site } = await start()
  const odd = ['x', 'constructor', '__proto__', '%', '%00', '..%2f..%2fx', 'x'.repeat(5000), String(livedInId)]
  const bodies = ['', 'null', '{', '[null, 5]', '{"device":{"toString":null},"id":{"toString":null}}', `"${LONG}"`]
  const failed: string[] = []
  const places = site.routes.filter(({ path, method }) => method !== 'ALL' && !path.startsWith('/api/'))
  for (const { path, method } of places) {
    // Fills all parameters and stars of a path with the same odd name: `/pictures/:kind/:name`
    // becomes `/pictures/x/x`, then `/pictures/constructor/constructor`.
    const paths = /[:*]/.test(path) ? odd.map((name) => path.replace(/:\w+(\{.*?\})?|\*/g, name)) : [path]
    for (const address of [...paths, ...paths.map((one) => `${one}?device=${'x'.repeat(5000)}`)]) {
      // A GET can't carry a body: the Request constructor throws on one.
      for (const body of method === 'GET' ? [undefined] : bodies) {
        const { status } = await site.request(address, { method, body })
        if (status >= 500) failed.push(`${method} ${address.slice(0, 100)} ${body?.slice(0, 100)}`)
      }
    }
  }
  expect(failed).toEqual([])
})

/** What a connection says first, by the service that it goes to. A service without one is not tried: it needs its own. */
const hellos = (world: World, { id, token }: { id: number; token: string }) => {
  const room = liveRoom(world, world.rooms.keys()[0]!)
  const code = 'of this person'
  // What the hellos refer to has to exist first: a game code that lasts a minute, a token from
  // `letIn`, and the person in the room.
  const ears = world.step(() => {
    world.gameCodes.put(code, { userId: id, roomId: null, until: Date.now() + 60_000 })
    const token = letIn(world, room, id)
    enter(world, room, id)
    return token
  })
  const hello = ImHandshake.of({ user: `prod_${id}`, token, device: 'phone', language: 'zh' })
  return {
    '/': { hello: writeJson(hello) },
    '/audio': AudioHandshake.of({
      channel: room.channel,
      token: ears,
      user: String(id),
      peer: `window-${id}`,
    }).toJson(),
    '/games': { code, room: String(room.id), game: String(games[0]!.id) },
  } as Record<string, Record<string, unknown>>
}

test('whatever a connection says, the others go on, and the next one is opened', async () => {
  const { world, come, connections, origin } = await start()
  const me = hellos(world, come())
  // A service that is added without a hello fails here, instead of going untried unnoticed.
  expect(connections.services.map(({ name }) => name).toSorted()).toEqual(Object.keys(me).toSorted())

  async function open(service: string, auth: object, headers: Record<string, string | undefined> = {}) {
    // `forceNew` gives each call a connection of its own instead of a shared one, and without
    // reconnection a refusal is final.
    const options = { path: '/messages', transports: ['websocket'], forceNew: true, reconnection: false }
    const socket = io(origin + service, { ...options, auth, extraHeaders: headers as Record<string, string> })
    onTestFinished(() => void socket.disconnect())
    // The first event decides. A disconnect after the connect can't change a promise that is
    // settled.
    const isOpen = await new Promise<boolean>((tell) => {
      socket.on('connect', () => tell(true))
      for (const end of ['connect_error', 'disconnect']) socket.on(end, () => tell(false))
    })
    return { socket, isOpen }
  }

  const odd: unknown[] = [undefined, null, 5, '', LONG, {}, [null], { toString: null }, '{"peer":{"toString":null}}']
  // Nobody listens there: a connection that stayed open would stay for ever.
  const upgrade = { Connection: 'Upgrade', Upgrade: 'websocket' }
  expect(await new Promise((tell) => get(`${origin}/x`, { headers: upgrade }, tell))).toMatchObject({ statusCode: 400 })
  for (const service of connections.services) {
    const hello = me[service.name]!
    for (const part of Object.keys(hello)) {
      // One part of the hello is odd at a time. Whether these are let in isn't asked, only that
      // the service still works afterwards.
      const tried = await Promise.all(odd.map((value) => open(service.name, { ...hello, [part]: value })))
      for (const { socket } of tried) socket.disconnect()
      // Polled, because a connection may open first and be closed only afterwards.
      const { socket } = await open(service.name, { ...hello, [part]: LONG })
      await expect.poll(() => socket.connected).toBe(false)
    }
    const strangers = [{ Origin: 'https://elsewhere.example' }, { Origin: 'x' }, { Host: '%' }]
    for (const headers of strangers) expect((await open(service.name, hello, headers)).isOpen).toBe(false)
    // Browsers send the origin 'null' from a sandboxed frame, for example; only `/games` may
    // accept it.
    expect((await open(service.name, hello, { Origin: 'null' })).isOpen).toBe(service.name === '/games')

    const { socket, isOpen } = await open(service.name, hello, { Origin: origin })
    expect(isOpen).toBe(true)
    // The server's side of the socket tells which events it listens for, so a new listener is
    // tried without being listed here.
    const events = service.sockets.get(socket.id!)!.eventNames().map(String)
    await Promise.all(
      [...events, 'unheard of'].flatMap((name) =>
        odd.map(async (about) => {
          // A connection of its own for each name and value, since the one before may have been
          // closed for what it said.
          const { socket } = await open(service.name, hello)
          // As a packet: this client would not send what is named like an event of its own.
          socket.io.engine.write(`2${service.name === '/' ? '' : `${service.name},`}${JSON.stringify([name, about])}`)
          // Sent once more with an acknowledgement for the server to call. Silence for 20 ms is
          // fine, so the rejection is dropped. `disconnect` is replaced because the client throws
          // on its reserved names.
          await socket
            .timeout(20)
            .emitWithAck(name === 'disconnect' ? 'unheard of' : name, about, about)
            .catch(() => {})
        }),
      ),
    )
  }
  for (const service of connections.services) expect((await open(service.name, me[service.name]!)).isOpen).toBe(true)
})
