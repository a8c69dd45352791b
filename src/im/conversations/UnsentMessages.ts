import { Controller } from '../../core/Controller'
import { type Reactive, reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { ElementType, ImConversation, type ImMessage } from '../../models/im'

const NEWEST = Number.MAX_SAFE_INTEGER

/** Adds messages that are being sent, or have failed, to the list of chats: the service does not know them yet. */
export class UnsentMessages extends Controller {
  // The newest to each person.
  private readonly failed = reactive<ByPeer>(new Map())
  private readonly sending = reactive<ByPeer>(new Map())
  private readonly service = find('ImConversationService')

  /** `onPeers` is told to whom the failed ones were. */
  constructor(private onPeers: (peers: readonly number[]) => void) {
    super()
    this.own(
      find('ImMessageHub').register({
        elementTypes: Object.values(ElementType),
        onNewMessage: this.onMessage,
        onMessageModified: this.onMessage,
        onRemoved: () => this.failed.peek().size > 0 && void this.load(),
      }),
    )
    // Some may still be on their way from a chat that was just closed.
    for (const message of this.service.allSending()) this.onMessage(message)
    void this.load()
  }

  /** Returns the chats with these messages as their last. People without a chat get one. */
  addTo(conversations: readonly ImConversation[]): readonly ImConversation[] {
    const messages = new Map([...this.failed.value, ...this.sending.value])
    if (messages.size === 0) return conversations
    const shown = conversations.map((one) => {
      const last = messages.get(one.peer)
      messages.delete(one.peer)
      return last && last.place > (one.last?.place ?? 0) ? one.with({ last }) : one
    })
    const others = [...messages].map(([peer, last]) => ImConversation.of({ peer, last }))
    return [...shown, ...others]
  }

  private async load() {
    const fresh = this.latest('load')
    const messages = await this.service.unsent()
    if (!fresh()) return
    this.failed.value = new Map(messages.map((message) => [message.receiver, message]))
    this.onPeers(messages.map(({ receiver }) => receiver))
  }

  private onMessage = (message: ImMessage) => {
    if (message.groupId) return
    const peer = message.peerOf(find('UserStore').userId)
    if (message.status === 'sending') return put(this.sending, peer, message.with({ after: NEWEST }))
    if (message.status === 'failed') put(this.failed, peer, message)
    if (this.sending.peek().get(peer)?.id === message.id) put(this.sending, peer, null)
    const known = this.failed.peek().get(peer)
    if (known && message.status === null && (known.id === message.id || message.place > known.place)) void this.load()
  }
}

type ByPeer = ReadonlyMap<number, ImMessage>

function put(messages: Reactive<ByPeer>, peer: number, message: ImMessage | null) {
  const changed = new Map(messages.peek())
  if (message) changed.set(peer, message)
  else changed.delete(peer)
  messages.value = changed
}
