import { LTNoticeModel, LTNoticePrizeModel } from '../../src/models/luckyTree'
import { RichTextMessage, RichTextSegment } from '../../src/models/roomKinds'
import { giftById } from '../gifts/giftCatalogue'
import type { Person } from '../people/people'
import { residentIds } from '../people/seededPeople'
import { residentsNow } from '../residents/later'
import { liveRoom, tell } from '../rooms/liveRoom'
import { seededRandom } from '../seededRandom'
import type { Table } from '../store/Table'
import { trForAll } from '../texts'
import { newId, type World } from '../World'
import { drawGifts, mainPrizeOf, poolWith, type Won } from './prizes'

// Who has won what at the lucky tree, as everybody sees it there.

interface Win {
  person: number
  giftId: number
  num: number
  at: number
}

declare module '../World' {
  interface World {
    /** The better gifts that people have won, the newest last. */
    treeWins: Table<Win>
  }
}

const SHOWN = 10
/** Gifts that cost as much, in diamonds, are shown at the tree. */
const WORTH_TELLING = 50

export function noteWins(world: World, person: number, won: Won) {
  for (const [{ id, price }, num] of won)
    if (price >= WORTH_TELLING) world.treeWins.put(newId(world), { person, giftId: id, num, at: residentsNow(world) })
  for (const old of world.treeWins.keys({ isReversed: true }).slice(SHOWN)) world.treeWins.remove(old)
}

/** Gifts that cost as much are announced in the room. */
const ANNOUNCED_PRICE = 180
const GOLD = '#FFE284'

export function announceInRoom(world: World, person: Readonly<Person>, roomId: number, won: Won) {
  const room = world.rooms.has(roomId) ? liveRoom(world, roomId) : null
  if (!room?.inside.has(person.id)) return
  for (const [{ name, price }, num] of won) {
    if (price < ANNOUNCED_PRICE) continue
    const spans = [
      RichTextSegment.of({ text: person.nickname, color: GOLD }),
      RichTextSegment.of({ text: trForAll(' 在幸运树下获得了 ') }),
      RichTextSegment.of({ text: `${name} ×${num}`, color: GOLD }),
    ]
    tell(world, room, 'room_rich_text', RichTextMessage.whole({ spans }))
  }
}

const TURN_MS = 6 * 60_000
const RESIDENT_DRAWS = 60

/** Wins of residents, one every few minutes, so that the list is never empty. */
function residentWins(now: number): Win[] {
  const last = Math.floor(now / TURN_MS)
  return Array.from({ length: SHOWN }, (_, ago) => {
    const random = seededRandom(`tree ${last - ago}`)
    const person = residentIds[Math.floor(random() * residentIds.length)]!
    const [gift, num] = drawGifts(poolWith(mainPrizeOf()), RESIDENT_DRAWS, random)[0]!
    return { person, giftId: gift.id, num, at: (last - ago) * TURN_MS }
  })
}

/** The wins that everybody sees at the tree, the newest first. */
export const latestWins = (world: World): LTNoticeModel[] =>
  [...world.treeWins.values(), ...residentWins(residentsNow(world))]
    .sort((one, other) => other.at - one.at)
    .slice(0, SHOWN)
    .flatMap(({ person: userId, giftId, num }) => {
      const { nickname } = world.people.get(userId) ?? {}
      const prize = [LTNoticePrizeModel.whole({ name: giftById(giftId)!.name, num })]
      return nickname ? [LTNoticeModel.whole({ userId, nickname, prize })] : []
    })
