import { computed } from '../../core/reactive'
import { find } from '../../core/services'
import { type ImConversation, type ImRemoval, ServiceAccount } from '../../models/im'
import { PagedListController } from '../../ui/list/PagedListController'
import { UnsentMessages } from './UnsentMessages'

const { system, newcomers, customerService } = ServiceAccount
const FIRST_PERSON = 3001

/** Interactions have a page of their own, on the moments tab. */
const isListedPeer = (peer: number) =>
  peer >= FIRST_PERSON || peer === system || peer === newcomers || peer === customerService

const placeOf = ({ last }: ImConversation) => last?.place ?? 0

/** Pinned ones first, then by their newest message. */
const compareConversations = (one: ImConversation, other: ImConversation) =>
  Number(other.isPinned) - Number(one.isPinned) || placeOf(other) - placeOf(one)

const isListed = ({ peer, last }: ImConversation) => last !== null && isListedPeer(peer)

/** The chats of whoever is signed in. New messages reorder them at once. */
export class ConversationList extends PagedListController<ImConversation> {
  private readonly service = find('ImConversationService')
  private readonly unsent = this.own(new UnsentMessages((peers) => this.onPeers(peers)))
  /** The chats as the list shows them, with messages that are not sent yet. */
  readonly chats = computed(() => this.unsent.addTo(this.loadedItems.value).toSorted(compareConversations))

  /** False for a chat in which no message has reached the service yet: it can't be pinned. */
  isOnServer = (peer: number) => this.loadedItems.peek().some((one) => one.peer === peer)

  /** `onPeers` is told whose chats were loaded or have changed. */
  constructor(private onPeers: (peers: readonly number[]) => void) {
    super(
      (next) => this.fetch(next),
      ({ peer }) => peer, // a chat that has moved up meanwhile is there already
    )
    this.own(
      find('ImMessageHub').register({
        onConversations: this.onChanged,
        onRemoved: this.onDeleted,
        onMissedTooMuch: () => void this.renew(),
      }),
    )
    this.retryOn('connection')
    void this.showStored()
  }

  // These show at once, and without a network as well.
  private async showStored() {
    const stored = (await this.service.storedConversations()).filter(isListed).sort(compareConversations)
    if (this.isClosed || stored.length === 0 || this.loadedItems.peek().length > 0) return
    this.replacePages({ items: stored, next: null })
    this.onPeers(stored.map(({ peer }) => peer))
    void this.renew()
  }

  private async fetch(after: string | null) {
    const answer = await this.service.conversationPage(after ?? '')
    return answer.map(({ conversations, next }) => {
      const items = conversations.filter(isListed)
      this.onPeers(items.map(({ peer }) => peer))
      return { items, next: next || null }
    })
  }

  private onChanged = (changed: readonly ImConversation[]) => {
    const listed = changed.filter(isListed)
    const isChanged = new Set(changed.map(({ peer }) => peer))
    this.onPeers(listed.map(({ peer }) => peer))
    this.edit((chats, { after }) => {
      const others = chats.filter(({ peer }) => !isChanged.has(peer))
      return after === null ? [...others, ...listed].sort(compareConversations) : others
    })
  }

  private onDeleted = (removals: readonly ImRemoval[]) => {
    for (const { peer, upTo } of removals) {
      if (upTo > 0) this.removeWhere((one) => one.peer === peer && placeOf(one) <= upTo + 0.5)
    }
  }
}
