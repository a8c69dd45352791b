/*
 * Keeps two lists of one-way ties, follows and blocks, and answers who is bound to whom.
 * Friendship isn't stored: it is worked out as two follows in opposite directions, so ending
 * either one ends it. `seed` creates both lists and must run before anything else here touches
 * them.
 */
import type { UserInfoModel } from '../src/models/user'
import { answer, refuse, type Subject, signedIn } from './http'
import { pageAfter } from './pageAfter'
import { type Person, userInfoOf } from './people'
import { roomAround } from './rooms'
import { livedInId, nuisanceIds, residentIds } from './seededPeople'
import { seededRandom } from './seededRandom'
import { newId, type World } from './World'

/**
 * A tie goes one way: `from` follows or blocks `to`, and the reverse is a tie of its own.
 */
interface Tie {
  id: number
  from: number
  to: number
}

declare module './World' {
  interface World {
    /** Who follows whom, oldest first. */
    follows: Tie[]
    /** Who blocked whom, oldest first. */
    blocks: Tie[]
  }
}

const has = (ties: Tie[], from: number, to: number) => ties.some((tie) => tie.from === from && tie.to === to)

/**
 * Repeating it changes nothing: it never adds a second tie of one kind from one person to another.
 * `countTies` relies on that, as it counts entries.
 */
export function tie(world: World, kind: 'follows' | 'blocks', from: number, to: number) {
  if (!has(world[kind], from, to)) world[kind].push({ id: newId(world), from, to })
}

/**
 * Puts a new array in place of the old one, so read the list from the world again rather than hold
 * on to it. Removing a tie that isn't there is no error.
 */
function untie(world: World, kind: 'follows' | 'blocks', from: number, to: number) {
  world[kind] = world[kind].filter((tie) => tie.from !== from || tie.to !== to)
}

const isFriend = ({ follows }: World, one: number, other: number) =>
  has(follows, one, other) && has(follows, other, one)

/**
 * If somebody follows two people and one of them follows back, with no other fans, that makes 2
 * following, 1 fan and 1 friend.
 */
export function countTies(world: World, id: number) {
  const following = world.follows.filter((tie) => tie.from === id)
  return {
    followingCount: following.length,
    fansCount: world.follows.filter((tie) => tie.to === id).length,
    friendCount: following.filter((tie) => isFriend(world, id, tie.to)).length,
  }
}

/** A person's record with what binds `me` to them. */
export const userInfoFor = (world: World, me: Person, person: Person): UserInfoModel =>
  userInfoOf(person).with({
    isFollowing: has(world.follows, me.id, person.id),
    isBlack: has(world.blocks, me.id, person.id),
    isFriend: isFriend(world, me.id, person.id),
    roomId: roomAround(world, person.id)?.id,
  })

/** Who follows whom, and who wants to hear no more of whom. */
export const relations: Subject = {
  seed(world) {
    Object.assign(world, { follows: [], blocks: [] })
    // The fixed seed gives the same follows each time, as long as the residents and the order of
    // the draws stay the same. A pair gets a follow in about 35 of 100 cases, drawn separately for
    // each direction.
    const random = seededRandom('relations')
    for (const from of residentIds) {
      for (const to of residentIds) if (from !== to && random() < 0.35) tie(world, 'follows', from, to)
    }
    for (const id of nuisanceIds) tie(world, 'blocks', livedInId, id)
  },

  serve(api, world) {
    const login = signedIn(world)

    api.post('/v1/relation/follow', login, (c) => {
      const me = c.get('me')
      const person = world.people[c.get('body').user_id]
      if (!person || person === me) return refuse('用户不存在')
      // Only the other person's block stops a follow; one's own block of them doesn't.
      if (has(world.blocks, person.id, me.id)) return refuse('对方暂时不想被你关注')
      tie(world, 'follows', me.id, person.id)
      return answer()
    })

    api.delete('/v1/relation/follow', login, (c) => {
      untie(world, 'follows', c.get('me').id, Number(c.req.query('user_id')))
      return answer()
    })

    api.post('/v1/relation/black', login, (c) => {
      const me = c.get('me')
      const person = world.people[c.get('body').user_id]
      if (!person || person === me) return refuse('用户不存在')
      // Follows between the two stay as they are.
      tie(world, 'blocks', me.id, person.id)
      return answer()
    })

    api.delete('/v1/relation/black', login, (c) => {
      // The id may come in the address or in the body. `Number` is needed because `untie` compares
      // strictly: a text would match no tie.
      untie(world, 'blocks', c.get('me').id, Number(c.req.query('user_id') ?? c.get('body').user_id))
      return answer()
    })

    api.get('/v1/relation/blacklist', login, (c) => {
      const mine = world.blocks.filter((tie) => tie.from === c.get('me').id)
      const { items, lastId } = pageAfter(c.req.query('last_id'), mine)
      return answer({ black_list: items.map((tie) => userInfoOf(world.people[tie.to]!)), last_id: lastId })
    })
  },
}
