import { type Reactive, reactive } from '../core/reactive'
import { provide } from '../core/services'

declare module '../core/services' {
  interface Services {
    FollowStatusStore: FollowStatusStore
  }
}

/** Whom the person follows, as far as the app has heard: one truth for every button, on whatever page it stands. */
export class FollowStatusStore {
  private readonly people = new Map<number, { isFollowing: Reactive<boolean>; decidedAt: number }>()
  private decisions = 0
  private clearedAt = 0

  private entryOf(userId: number) {
    const entry = this.people.get(userId) ?? { isFollowing: reactive(false), decidedAt: 0 }
    this.people.set(userId, entry)
    return entry
  }

  /** A view that reads it is drawn again for this one person only. */
  isFollowing = (userId: number): boolean => this.entryOf(userId).isFollowing.value

  /** The server has taken what the person decided. */
  decide(userId: number, isFollowing: boolean) {
    const entry = this.entryOf(userId)
    entry.decidedAt = ++this.decisions
    entry.isFollowing.value = isFollowing
  }

  /** Call it before a request, and what it gives for each record that comes: older news than a decision is dropped. */
  listen() {
    const askedAt = this.decisions
    return ({ userId, isFollowing }: { userId: number; isFollowing: boolean | null }) => {
      const entry = this.entryOf(userId)
      if (isFollowing !== null && Math.max(entry.decidedAt, this.clearedAt) <= askedAt)
        entry.isFollowing.value = isFollowing
    }
  }

  /** The next account follows other people, whatever is still on its way to the last one. */
  clear() {
    this.clearedAt = ++this.decisions
    for (const { isFollowing } of this.people.values()) isFollowing.value = false
  }
}

export const provideFollowStatusStore = () => provide('FollowStatusStore', new FollowStatusStore())
