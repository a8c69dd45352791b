import { MomentImageModel, MomentModel } from '../src/models/moment'
import { answer, type Subject, signedIn } from './http'
import { pageAfter } from './pageAfter'
import type { Person } from './people'
import { photoSize } from './pictures/photos'
import { userInfoFor } from './relations'
import { seededMoments } from './seededMoments'
import { newId, type World } from './World'

export interface Moment {
  id: number
  by: number
  at: number
  text: string
  photos: string[]
  likedBy: number[]
}

declare module './World' {
  interface World {
    moments: Moment[]
  }
}

export const countMoments = (world: World, id: number) => world.moments.filter((moment) => moment.by === id).length

const momentFor = (world: World, me: Person, moment: Moment) =>
  MomentModel.of({
    id: moment.id,
    userId: moment.by,
    createTimestamp: Math.floor(moment.at / 1000),
    likeCount: moment.likedBy.length,
    isLiked: moment.likedBy.includes(me.id),
    content: moment.text,
    user: userInfoFor(world, me, world.people[moment.by]!),
    images: moment.photos.map((url) => MomentImageModel.of({ url, ...photoSize })),
  })

/** What people tell of their days. */
export const moments: Subject = {
  seed(world) {
    world.moments = seededMoments()
      .sort((one, other) => one.at - other.at)
      .map((moment) => ({ ...moment, id: newId(world) }))
  },

  serve(api, world) {
    api.get('/v1/moment/list', signedIn(world), (c) => {
      const by = Number(c.req.query('user_id'))
      const { items, lastId } = pageAfter(
        c.req.query('last_id'),
        world.moments.filter((moment) => moment.by === by),
      )
      return answer({ moments: items.map((moment) => momentFor(world, c.get('me'), moment)), last_id: lastId })
    })
  },
}
