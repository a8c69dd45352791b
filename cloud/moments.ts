/*
 * Keeps what people post and hands it out page by page, one author at a time. Rows lie under
 * author and id, so the count and the list both pick one person's moments by the first part of the
 * key. The seed fills the table in that form, and momentFor turns a row into what the asking
 * person sees, with their own like marked.
 */
import { int, text } from '../src/models/Model'
import { MomentImageModel, MomentModel } from '../src/models/moment'
import { answer, type Subject } from './http'
import { pageAfter } from './pageAfter'
import type { Person } from './people'
import { photoSize } from './pictures/photos'
import { userInfoFor } from './relations'
import { seededMoments } from './seededMoments'
import type { Table } from './store/Table'
import { newId, type World } from './World'

export interface Moment {
  id: number
  by: number
  at: number
  text: string
  photos: readonly string[]
  likedBy: readonly number[]
}

declare module './World' {
  interface World {
    moments: Table<Moment, [by: number, id: number]>
  }
}

export const countMoments = (world: World, id: number) => world.moments.count({ under: [id] })

/**
 * The author must exist in people, as the lookup has no fallback. Milliseconds become whole
 * seconds: 1999 gives 1.
 */
const momentFor = (world: World, me: Readonly<Person>, moment: Readonly<Moment>) =>
  MomentModel.of({
    id: moment.id,
    userId: moment.by,
    createTimestamp: Math.floor(moment.at / 1000),
    likeCount: moment.likedBy.length,
    isLiked: moment.likedBy.includes(me.id),
    content: moment.text,
    user: userInfoFor(world, me, world.people.get(moment.by)!),
    images: moment.photos.map((url) => MomentImageModel.of({ url, ...photoSize })),
  })

/** What people tell of their days. */
export const moments: Subject = {
  tables: ['moments'],

  seed(world) {
    // Oldest first, so ids are handed out in the order of time. The new id is set last to match
    // the key.
    for (const moment of seededMoments().sort((one, other) => one.at - other.at)) {
      const id = newId(world)
      world.moments.put([moment.by, id], { ...moment, id })
    }
  },

  serve(api, world) {
    api.get('/v1/moment/list', { user_id: int, last_id: text }, (me, asked) => {
      const { items, lastId } = pageAfter(asked.lastId, world.moments, [asked.userId])
      return answer({ moments: items.map((moment) => momentFor(world, me, moment)), last_id: lastId })
    })
  },
}
