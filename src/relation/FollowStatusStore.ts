import { type DatedAnswer, type ServerValue, serverValue } from '../core/serverValue'
import { provide } from '../core/services'

/** Whom the person follows, as far as the app knows: what every follow button shows, on whatever page. */
export class FollowStatusStore {
  private readonly people = new Map<number, ServerValue<boolean>>()

  private statusOf(userId: number) {
    const status = this.people.get(userId) ?? serverValue(false)
    this.people.set(userId, status)
    return status
  }

  /** A view that reads it is drawn again for this one person only. */
  isFollowing = (userId: number): boolean => this.statusOf(userId).value

  /** What the person has just chosen. */
  setFollowing = (userId: number, isFollowing: boolean) => this.statusOf(userId).change(isFollowing)

  /** Call it with each record that says whether the person follows somebody. */
  take({ data, askedAt }: DatedAnswer<{ readonly userId: number; readonly isFollowing: boolean | null }>) {
    if (data) this.statusOf(data.userId).take({ data: data.isFollowing, askedAt })
  }

  /** The next account follows other people. */
  clear() {
    for (const status of this.people.values()) status.change(false)
  }
}

export const provideFollowStatusStore = () => provide('FollowStatusStore', new FollowStatusStore())
