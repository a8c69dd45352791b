import { reactive } from '../../core/reactive'
import { seenBy } from '../../core/seenBy'
import type { SocialCounts, UserPhotoModel } from '../../models/user'

/** What people's pages showed, beside their records: a page opens with it, and asks the server behind. */
export class SeenPerson {
  readonly album = reactive<readonly UserPhotoModel[] | null>(null)
  readonly counts = reactive<SocialCounts | null>(null)
  /** All that there is has been asked for once. */
  readonly isWhole = reactive(false)
}

export const seenPerson = seenBy((_userId: number) => new SeenPerson())
