import { type Reactive, reactive } from '../core/reactive'
import { provide } from '../core/services'

declare module '../core/services' {
  interface Services {
    FollowStatusStore: FollowStatusStore
  }
}

/** Whom the person follows, as far as the app knows: what every follow button shows, on whatever page. */
class FollowStatusStore {
  private readonly people = new Map<number, { isFollowing: Reactive<boolean>; chosenAt: number }>()
  private choices = 0
  private clearedAt = 0

  private entryOf(userId: number) {
    const entry = this.people.get(userId) ?? { isFollowing: reactive(false), chosenAt: 0 }
    this.people.set(userId, entry)
    return entry
  }

  /** A view that reads it is drawn again for this one person only. */
  isFollowing = (userId: number): boolean => this.entryOf(userId).isFollowing.value

  /** What the person has just chosen: answers to requests that began earlier no longer change it. */
  setFollowing(userId: number, isFollowing: boolean) {
    const entry = this.entryOf(userId)
    entry.chosenAt = ++this.choices
    entry.isFollowing.value = isFollowing
  }

  /** Call it before a request, and what it returns with each record that comes: it never undoes a later choice. */
  listen() {
    const askedAt = this.choices
    return ({ userId, isFollowing }: { userId: number; isFollowing: boolean | null }) => {
      const entry = this.entryOf(userId)
      if (isFollowing !== null && Math.max(entry.chosenAt, this.clearedAt) <= askedAt)
        entry.isFollowing.value = isFollowing
    }
  }

  /** The next account follows other people, whatever is still on its way to the last one. */
  clear() {
    this.clearedAt = ++this.choices
    for (const { isFollowing } of this.people.values()) isFollowing.value = false
  }
}

export const provideFollowStatusStore = () => provide('FollowStatusStore', new FollowStatusStore())
