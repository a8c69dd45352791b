import { cachedPerLogin } from '../../core/cachedPerLogin'
import { reactive } from '../../core/reactive'
import type { SocialCounts, UserPhotoModel } from '../../models/user'

/** What somebody's page showed last, besides their record: it opens with this while the server is asked. */
export class SeenPerson {
  readonly album = reactive<readonly UserPhotoModel[] | null>(null)
  readonly counts = reactive<SocialCounts | null>(null)
  /** Everything has been asked for once. */
  readonly hasLoaded = reactive(false)
  /** The server has told who they are, and with it whether the person follows them. */
  readonly isTold = reactive(false)
}

export const seenPerson = cachedPerLogin((_userId: number) => new SeenPerson())
