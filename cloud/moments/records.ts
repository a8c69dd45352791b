import type { Table } from '../store/Table'

/** Somebody's post. Times are in milliseconds. */
export interface Moment {
  id: number
  by: number
  at: number
  text: string
  pictures: readonly { url: string; width: number; height: number }[]
}

/** A comment on a moment, or an answer to another comment. */
export interface Comment {
  id: number
  momentId: number
  by: number
  at: number
  text: string
  /** The comment under which an answer stands; 0 for a comment. */
  threadId: number
  /** Whom an answer speaks to; 0 for a comment. */
  to: number
  isHidden: boolean
}

export type Written = Readonly<Moment | Comment>

export const isComment = (written: Written): written is Readonly<Comment> => 'momentId' in written

declare module '../World' {
  interface World {
    moments: Table<Moment>
    momentsOf: Table<number, [by: number, id: number]>
    comments: Table<Comment>
    /** The comments below a moment or a comment, the newest last, each with its writer. */
    commentsUnder: Table<number, [id: number, comment: number]>
    /** Who likes a moment or a comment. */
    likes: Table<true, [id: number, by: number]>
    commentsADay: Table<number, [by: number, day: number]>
  }
}
