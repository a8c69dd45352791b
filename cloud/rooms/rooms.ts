import { int, text } from '../../src/models/Model'
import { MicMode, RoomData, RoomMode, RoomPlayMode, RtcConfig } from '../../src/models/room'
import { games } from '../games/games'
import { setPresence } from '../messages/presence'
import { isOfficial } from '../people/isOfficial'
import { personBy } from '../people/peopleCommands'
import { nuisanceIds, residentIds } from '../people/seededPeople'
import type { Emblem } from '../pictures/emblems'
import { later } from '../residents/later'
import { isResident } from '../residents/residents'
import { answer, type CloudModule, isName, refuse } from '../server/http'
import { type Spoken, spoken } from '../spoken'
import { tr } from '../texts'
import type { World } from '../World'
import { companyDeeds } from './company/answerInRoom'
import { gatherCrowd } from './company/letResidentsTalk'
import { isHomeOfResidents, letIn, liveRoom, seatedIn } from './liveRoom'
import { refusalFor, serveModeration } from './moderation'
import { createRoom, myInfoIn, ownRoomOf, type RoomRecord, roomInfoOf, roomUserOf } from './records'
import { serveLists } from './roomLists'
import { serveSettings, WRONG_TITLE } from './roomSettings'
import { answerForSeat, serveSeats } from './seats'

// Voice rooms.

const NO_PHONE = 4011
const NO_REAL_NAME = 4012

// Title, emblem on the cover, and the residents inside, by their place among all residents. The first one owns the
// room, but is not inside if people can sign in as them.
const OPEN_ROOMS: [Spoken, Emblem, number[], Partial<RoomRecord>?][] = [
  [spoken('深夜电台', 'Late-night radio', '深夜ラジオ'), 'mic', [1, 2, 15, 20, 12]],
  [spoken('桃子的派对房', 'Peach’s party', 'ももの部屋'), 'party', [11, 5, 19, 17, 7]],
  [
    spoken('五子棋擂台', 'Five in a Row', '五目並べ道場'),
    'pad',
    [4, 14],
    { micMode: MicMode.request, playMode: RoomPlayMode.game, gameId: games[0]!.id },
  ],
  [spoken('陪你睡着', 'Fall asleep here', '寝落ち部屋'), 'leaf', [9, 3, 22]],
  // The room of the lived-in account. Only in rooms of this mode people have roles.
  [
    spoken('小满的交友房', 'Xiaoman’s place', 'シャオマンの家'),
    'bubble',
    [0, 16, 10, 21, 18],
    { roomMode: RoomMode.unionNormal },
  ],
]

const MEMBERS_PAGE = 40
/** Whoever has a plan to go home carries it out sooner: it knows where that is. */
const GUESTS_STAY_MS = 15_000
/** The app names a new room after its owner, with some words more than a title may have later. */
const LONGEST_FIRST_TITLE = 30

function roomBy(world: World, id: number): Readonly<RoomRecord> {
  const room = world.rooms.get(id)
  if (!room) throw refuse('房间不存在')
  return room
}

/** Gives a room that somebody may enter, or is in. Refuses it for others. */
function roomOpenTo(world: World, id: number, userId: number): Readonly<RoomRecord> {
  const record = roomBy(world, id)
  const refusal = refusalFor(world, record, userId)
  if (refusal) throw refusal
  return record
}

export const rooms: CloudModule = {
  tables: [
    'rooms',
    'ownRooms',
    'whereabouts',
    'roomRoles',
    'roomBans',
    'roomBlacklist',
    'roomFollowers',
    'micSeconds',
    'roomVisits',
    'roomTimes',
    'charms',
  ],

  seed(world) {
    for (const [title, emblem, members, more] of OPEN_ROOMS) {
      const id = createRoom(world, residentIds[members[0]!]!, title, emblem, more)
      for (const member of members.map((at) => residentIds[at]!).filter((one) => isResident(world, one))) {
        world.whereabouts.put(member, id)
      }
      // Enough people for more than one page of the blacklist.
      if (id === ownRoomOf(world, residentIds[0]!)?.id)
        for (const nuisance of nuisanceIds) world.roomBlacklist.put([id, nuisance], Date.now())
    }
  },

  complete(world) {
    // People who were in a room when the cloud ended join again by themselves, or have left.
    for (const [id, roomId] of world.whereabouts.entries()) {
      if (!isResident(world, id)) {
        world.whereabouts.remove(id)
        continue
      }
      setPresence(world, id, true)
      // Guests in older worlds have no plan to go home, and would stay for ever.
      if (!isHomeOfResidents(world, roomId))
        later(world, GUESTS_STAY_MS, 'goHome', { roomId, guest: id, from: undefined })
    }
    for (const id of world.roomVisits.keys()) world.roomVisits.remove(id)
  },

  deeds: { answerForSeat, ...companyDeeds },

  serve(api, world) {
    serveSeats(api, world)
    serveModeration(api, world)

    api.get('/v1/room/token', { room_id: int }, (me, { roomId }) => {
      const record = roomOpenTo(world, roomId, me.id)
      const room = liveRoom(world, record.id)
      const rtcConfig = RtcConfig.of({ channelName: room.channel, token: letIn(world, room, me.id) })
      return answer(RoomData.of({ roomInfo: roomInfoOf(record), rtcConfig }))
    })

    api.get('/v1/room/detail', { room_id: int }, (me, { roomId }) =>
      answer(RoomData.of({ myInfo: myInfoIn(world, roomOpenTo(world, roomId, me.id), me.id) })),
    )

    api.get('/v1/room/mic/list', { room_id: int }, (me, { roomId }) =>
      answer({ seats: seatedIn(world, liveRoom(world, roomOpenTo(world, roomId, me.id).id)) }),
    )

    api.post('/v1/room/follow', { room_id: int }, (me, { roomId }) => {
      world.roomFollowers.put([me.id, roomBy(world, roomId).id], Date.now())
      return answer()
    })

    serveLists(api, world)
    serveSettings(api, world)

    api.get('/v1/room/members', { room_id: int, size: int, last_id: text }, (me, { roomId, size, lastId }) => {
      const record = roomOpenTo(world, roomId, me.id)
      const all = new Set([me.id, ...liveRoom(world, roomId).inside]) // who asks may not have joined the group yet
      // By their ids: a page goes on where the last one ended, also when that person has left.
      const rest = [...all].filter((id) => id > Number(lastId)).sort((one, other) => one - other)
      const page = rest.slice(0, size || MEMBERS_PAGE)
      return answer({
        members: page.map((id) => roomUserOf(world, record, id)),
        last_id: page.length < rest.length ? String(page.at(-1)) : '',
        total_cnt: all.size,
      })
    })

    api.get('/v1/room/user/info', { room_id: int, user_id: int }, (_, { roomId, userId }) => {
      const record = roomBy(world, roomId)
      return world.people.has(userId) ? answer({ user: roomUserOf(world, record, userId) }) : refuse('用户不存在')
    })

    api.get('/v1/room/recommend/chat_entry', {}, () =>
      answer({ avatars: [], title: tr('有人正在聊天'), sub_title: tr('进去听听，想说话就上麦') }),
    )

    api.post('/v1/room/create', { title: text }, (me, { title }) => {
      if (!me.phone) return refuse('需要绑定手机号才可以创建房间', NO_PHONE)
      if (!me.isRealNameKnown) return refuse('需要实名认证才可以创建房间', NO_REAL_NAME)
      const known = ownRoomOf(world, me.id)
      if (!known && !isName(title, LONGEST_FIRST_TITLE)) return refuse(WRONG_TITLE)
      if (!known && isOfficial(title)) return refuse('不能以官方的名义起名')
      return answer({ room_id: known?.id ?? createRoom(world, me.id, title.trim(), 'mic') })
    })
  },

  commands: {
    rooms: {
      usage: 'rooms                     which rooms there are, and how many are inside',
      run: ({ world }) =>
        world.rooms
          .values()
          .map(({ id, title }) => `${id}  ${String(liveRoom(world, id).inside.size).padStart(3)}  ${title}`)
          .join('\n'),
    },
    crowd: {
      usage: 'crowd ROOM SPEAKERS LINES so many residents speak there at once, and write so many lines a second',
      run({ world }, [id, speakers, lines]) {
        const { title } = world.rooms.get(Number(id)) ?? {}
        if (!title || !(Number(speakers) >= 0) || !(Number(lines) >= 0)) throw new Error('name a room and two numbers')
        gatherCrowd(world, liveRoom(world, Number(id)), Number(speakers), Number(lines))
        return `${speakers} speak at once in ${title}, and write ${lines} lines a second`
      },
    },
    cut: {
      usage: 'cut NUMBER                breaks the connections of a person; they come back by themselves',
      run({ world }, [number]) {
        const person = personBy(world, number)
        world.connections?.cut(person.id)
        world.voices?.cut(person.id)
        return `${person.nickname} was cut off`
      },
    },
  },
}
