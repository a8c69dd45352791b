/*
 * Puts following and blocking behind the relation routes and seeds who follows and blocks whom.
 * Handlers check the request, then leave the tables to the functions of followAndBlock. A block
 * reaches further: it removes notices between the two, takes the blocked person out of the
 * blocker's own room and tells both of their changed presence. The four lists are pages of
 * `circles`.
 */
import { int, text } from '../../src/models/Model'
import { KickKind } from '../../src/models/roomKinds'
import { MomentNotices } from '../moments/MomentNotices'
import { liveRoom, putOut } from '../rooms/liveRoom'
import { sendAway } from '../rooms/moderation'
import { ownRoomOf } from '../rooms/records'
import { seededRandom } from '../seededRandom'
import { answer, type CloudModule, refuse } from '../server/http'
import { pageAfter } from '../server/pageAfter'
import { block, follow, unblock, unfollow, userInfoFor } from './followAndBlock'
import { type Person, userInfoOf } from './people'
import { livedInId, nuisanceIds, residentIds } from './seededPeople'

/** Following, friends and blocking. */
export const follows: CloudModule = {
  tables: ['follows', 'blocks', 'circles'],

  seed(world) {
    const random = seededRandom('relations')
    for (const from of residentIds) {
      // Each direction is drawn by itself at 0.35, so about 12 of 100 pairs (0.35 × 0.35) become
      // friends.
      for (const to of residentIds) if (from !== to && random() < 0.35) follow(world, from, to)
    }
    for (const id of nuisanceIds) block(world, livedInId, id)
  },

  serve(api, world) {
    const somebody = { user_id: int }
    const tellPresence = (...people: number[]) =>
      world.afterwards(() => people.forEach((id) => void world.connections?.tellStatus(id)))

    api.post('/v1/relation/follow', somebody, (me, { userId }) => {
      if (userId === me.id || !world.people.has(userId)) return refuse('用户不存在')
      if (world.blocks.has([userId, me.id])) return refuse('对方暂时不想被你关注')
      follow(world, me.id, userId)
      return answer()
    })

    api.delete('/v1/relation/follow', somebody, (me, { userId }) => {
      unfollow(world, me.id, userId)
      return answer()
    })

    api.post('/v1/relation/black', somebody, (me, { userId }) => {
      if (userId === me.id || !world.people.has(userId)) return refuse('用户不存在')
      // Follows between the two stay as they are; `block` writes to `blocks` and the blocker's
      // circle alone.
      block(world, me.id, userId)
      new MomentNotices(world).removeBetween(me.id, userId)
      // Just the blocker's own room is cleared: two who meet in somebody else's room both stay
      // there.
      const own = ownRoomOf(world, me.id)
      const room = own && liveRoom(world, own.id)
      if (room?.inside.has(userId)) sendAway(world, room, me.id, userId, { type: KickKind.forGood })
      // They may have been let in, and be about to join.
      else if (room) putOut(world, room, userId)
      // Both are told, as one block hides the presence of each from the other.
      tellPresence(me.id, userId)
      return answer()
    })

    api.delete('/v1/relation/black', somebody, (me, { userId }) => {
      unblock(world, me.id, userId)
      tellPresence(me.id, userId)
      return answer()
    })

    // Pages one circle and fills in how `me` stands to each person. Every id in a circle must
    // still be in `people`, as the lookup has no fallback.
    const circle = (me: Readonly<Person>, name: 'following' | 'fans' | 'friends', lastId: string) => {
      const page = pageAfter(lastId, world.circles, { under: [me.id, name] })
      return {
        people: page.items.map((id) => userInfoFor(world, me, world.people.get(id)!)),
        last: Number(page.lastId),
      }
    }
    api.get('/v1/relation/following', { last_id: text }, (me, { lastId }) => {
      const { people, last } = circle(me, 'following', lastId)
      return answer({ following_list: people, last_id: last })
    })
    api.get('/v1/relation/followers', { last_id: text }, (me, { lastId }) => {
      const { people, last } = circle(me, 'fans', lastId)
      return answer({ follower_list: people, last_id: last })
    })

    api.get('/v1/relation/friends', { last_id: text }, (me, { lastId }) => {
      const { people, last } = circle(me, 'friends', lastId)
      return answer({ friends_list: people, last_id: last })
    })

    api.get('/v1/relation/blacklist', { last_id: text }, (me, asked) => {
      const { items, lastId } = pageAfter(asked.lastId, world.circles, { under: [me.id, 'blocked'] })
      // Built without `userInfoFor`, so fields like `isBlack` stay undefined. `lastId` is passed
      // on as it is, while the other lists turn theirs into a number.
      return answer({ black_list: items.map((id) => userInfoOf(world.people.get(id)!)), last_id: lastId })
    })
  },
}
