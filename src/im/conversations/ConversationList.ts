import { computed } from '../../core/reactive'
import { find } from '../../core/services'
import { type ImConversation, type ImRemoval, ServiceAccount } from '../../models/im'
import { PagedListController } from '../../ui/list/PagedListController'
import { UnsentWords } from './UnsentWords'

const { system, newcomers, customerService } = ServiceAccount
const FIRST_PERSON = 3001

/** The interactions are read on the square. */
export const isListedPeer = (peer: number) =>
  peer >= FIRST_PERSON || peer === system || peer === newcomers || peer === customerService

const placeOf = ({ last }: ImConversation) => last?.place ?? 0

/** Pinned ones stand first, then those with the newest words. */
const compareConversations = (one: ImConversation, other: ImConversation) =>
  Number(other.isPinned) - Number(one.isPinned) || placeOf(other) - placeOf(one)

const isListed = ({ peer, last }: ImConversation) => last !== null && isListedPeer(peer)

/** All chats of whoever is signed in. What happens in them moves them at once. */
export class ConversationList extends PagedListController<ImConversation> {
  private readonly service = find('ImConversationService')
  private readonly unsent = this.own(new UnsentWords((peers) => this.meet(peers)))
  /** As they are shown. */
  readonly chats = computed(() => this.unsent.among(this.loadedItems.value).toSorted(compareConversations))

  /** False: nothing of that chat has reached the service yet. */
  isKept = (peer: number) => this.loadedItems.peek().some((one) => one.peer === peer)

  /** `meet` hears whose chats have come. */
  constructor(private meet: (peers: readonly number[]) => void) {
    super(
      (next) => this.fetch(next),
      ({ peer }) => peer, // one that moved since the page was written stands there already
    )
    this.own(
      find('ImMessageHub').register({
        onConversations: this.take,
        onRemoved: this.drop,
        onAnew: () => void this.reloadFirstPage(),
      }),
    )
    void this.showStored()
  }

  // They are there before the line stands, and without a network as well.
  private async showStored() {
    const stored = (await this.service.storedConversations()).filter(isListed).sort(compareConversations)
    if (this.isClosed || stored.length === 0 || this.loadedItems.peek().length > 0) return
    this.replacePages({ items: stored, next: null })
    this.meet(stored.map(({ peer }) => peer))
    void this.reloadFirstPage()
  }

  private async fetch(after: string | null) {
    const answer = await this.service.conversationPage(after ?? '')
    return answer.map(({ conversations, next }) => {
      const items = conversations.filter(isListed)
      this.meet(items.map(({ peer }) => peer))
      return { items, next: next || null }
    })
  }

  private take = (changed: readonly ImConversation[]) => {
    const news = changed.filter(isListed)
    const isChanged = new Set(changed.map(({ peer }) => peer))
    const others = this.loadedItems.peek().filter(({ peer }) => !isChanged.has(peer))
    this.meet(news.map(({ peer }) => peer))
    this.loadedItems.value = [...others, ...news].sort(compareConversations)
  }

  private drop = (removals: readonly ImRemoval[]) => {
    for (const { peer, upTo } of removals) {
      if (upTo > 0) this.removeWhere((one) => one.peer === peer && placeOf(one) <= upTo + 0.5)
    }
  }
}
