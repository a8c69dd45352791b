/*
 * Answers three requests of the app: a list of people to meet, a limited daily draw of matches,
 * and a search by number. The list and the draw both take the front of `peopleFor`, so people who
 * are online fill the places before residents do. The list turns each person into a card, with the
 * room and the sound card that this viewer may see. Only the draw writes anything: a count per
 * person and day in `fateDraws`.
 */
import { GLOBAL_NOTICE_GROUP } from '../../src/models/im'
import { text } from '../../src/models/Model'
import { FateMatchingUserModel, HomeHandpickModel, NO_DRAWS_LEFT, SearchModel } from '../../src/models/meet'
import { HandpickSoundCardModel } from '../../src/models/user'
import { isBlockBetween, roomShownTo } from '../people/followAndBlock'
import { FIRST_PERSON_ID, isVip, type Person, personByPublicId, userInfoOf } from '../people/people'
import { soundCardFor } from '../people/soundCards'
import { residentsFor } from '../residents/residents'
import { roomInfoOf } from '../rooms/records'
import { hasBlockIn } from '../rooms/roomLists'
import { answer, type CloudModule, refuse } from '../server/http'
import { shuffled } from '../shuffled'
import type { Table } from '../store/Table'
import { dayOf } from '../time'
import type { World } from '../World'

// Recommended people, matches by fate, and the search by number.

declare module '../World' {
  interface World {
    /** How often somebody has asked for a match by fate on a day. */
    fateDraws: Table<number, [person: number, day: number]>
  }
}

const MOST_PEOPLE = 20
const MATCHES = 3
const DRAWS_A_DAY = 12
const FOR_MEMBERS = 3
/** How many of those who are in rooms are recommended for it. */
const IN_FRONT = 2

/** Whom somebody could meet: those who have the app open now, and then residents. */
function peopleFor(world: World, me: Readonly<Person>): Readonly<Person>[] {
  // Without `connections` nobody counts as online, and residents alone fill the list. Blocks are
  // dropped here, before the callers cut the list to length, so they leave no gaps in it.
  const here = (world.connections?.groups.members(GLOBAL_NOTICE_GROUP) ?? []).filter(
    (id) => id !== me.id && !isBlockBetween(world, me.id, id),
  )
  return [...shuffled(here), ...residentsFor(world, me)]
    .map((id) => world.people.get(id)!)
    .filter(({ isRegistered }) => isRegistered)
}

/** The room of somebody who is recommended: a tap leads there. */
function roomFor(world: World, me: number, person: number) {
  const room = roomShownTo(world, me, person)
  // A block between the viewer and the room hides only the room: the person keeps their place in
  // the list, with no `roomInfo`.
  return room && !hasBlockIn(world, room, me) ? room : undefined
}

function cardOf(world: World, me: Readonly<Person>, person: Readonly<Person>, isInFront: boolean): HomeHandpickModel {
  const { id, album, medalIds } = person
  const room = roomFor(world, me.id, id)
  const voice = soundCardFor(world, me.id, id)
  return HomeHandpickModel.whole({
    ...userInfoOf(person),
    id,
    tags: medalIds,
    albumImgs: album.map(({ url }) => url),
    soundCard: voice.url ? HandpickSoundCardModel.whole({ ...voice }) : null,
    roomInfo: room ? roomInfoOf(room).with({ isRecommend: isInFront }) : null,
  })
}

export const meet: CloudModule = {
  tables: ['fateDraws'],

  serve(api, world) {
    api.get('/v1/home/user/recommend', {}, (me) => {
      const people = peopleFor(world, me).slice(0, MOST_PEOPLE)
      // Takes the first two in list order who have a room to show. If those at places 1, 4 and 7
      // have one, 1 and 4 get `isRecommend: true`, and 7 still shows its room, with false.
      // `includes` below works because both lists hold the same objects.
      const inFront = people.filter(({ id }) => roomFor(world, me.id, id)).slice(0, IN_FRONT)
      return answer({ users: people.map((one) => cardOf(world, me, one, inFront.includes(one))) })
    })

    api.draw('/v1/user/match', {}, (me) => {
      const draws = world.fateDraws.get([me.id, dayOf()]) ?? 0
      // With 11 draws counted the twelfth still passes, and with 12 it is refused; for members the
      // limit is 36. A new day has a new key, so its count starts at 0.
      if (draws >= DRAWS_A_DAY * (isVip(me) ? FOR_MEMBERS : 1)) {
        return refuse('今天的缘分已经用完啦，明天再来吧', NO_DRAWS_LEFT)
      }
      // Counts the draw before anybody is looked for, so one that finds fewer than three people is
      // counted too.
      world.fateDraws.put([me.id, dayOf()], draws + 1)
      const people = peopleFor(world, me).slice(0, MATCHES)
      return answer(
        people.map(({ id, avatar, nickname }) => FateMatchingUserModel.whole({ userId: id, avatar, name: nickname })),
      )
    })

    api.get('/v1/user/public/info', { public_id: text }, (me, { publicId }) => {
      const person = personByPublicId(world, publicId)
      // `isFound` can be undefined when nobody has this number; below, that leads to null just as
      // false does.
      const isFound = person?.isRegistered && person.destroyedAt === null && person.id >= FIRST_PERSON_ID
      const room = world.rooms.get(Number(publicId))
      // One number may find a person, a room, both or neither. A block gives the same null as a
      // number that nobody has, so the answer doesn't reveal it.
      return answer(
        SearchModel.whole({
          user: isFound && !isBlockBetween(world, me.id, person.id) ? userInfoOf(person) : null,
          room: room && !isBlockBetween(world, me.id, room.ownerId) ? roomInfoOf(room) : null,
        }),
      )
    })
  },
}
