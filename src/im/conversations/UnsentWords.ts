import { Controller } from '../../core/Controller'
import { reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { ElementType, ImConversation, type ImMessage } from '../../models/im'

/** What could not be sent, by whom it was for. It waits in its chat to be tried again, and the list of chats says so. */
export class UnsentWords extends Controller {
  private readonly words = reactive<ReadonlyMap<number, ImMessage>>(new Map())
  private readonly service = find('ImConversationService')

  /** `meet` hears to whom they were. */
  constructor(private meet: (peers: readonly number[]) => void) {
    super()
    this.own(
      find('ImMessageHub').register({
        elementTypes: Object.values(ElementType),
        onNewMessage: this.hear,
        onMessageModified: this.hear,
        onRemoved: () => this.words.peek().size > 0 && void this.load(),
      }),
    )
    void this.load()
  }

  /** The chats with them: also those in which nothing else was ever said. */
  among(conversations: readonly ImConversation[]): readonly ImConversation[] {
    const words = new Map(this.words.value)
    if (words.size === 0) return conversations
    const shown = conversations.map((one) => {
      const last = words.get(one.peer)
      words.delete(one.peer)
      return last && last.place > (one.last?.place ?? 0) ? one.with({ last }) : one
    })
    const others = [...words].map(([peer, last]) => ImConversation.of({ peer, last }))
    return [...shown, ...others]
  }

  private async load() {
    const fresh = this.latest('load')
    const words = await this.service.unsent()
    if (!fresh()) return
    this.words.value = new Map(words.map((message) => [message.receiver, message]))
    this.meet(words.map(({ receiver }) => receiver))
  }

  private hear = (message: ImMessage) => {
    if (message.groupId || message.status === 'sending') return
    const peer = message.peerOf(find('UserStore').userId)
    const known = this.words.peek().get(peer)
    if (message.status === 'failed' || (known && (known.id === message.id || message.place > known.place))) {
      void this.load()
    }
  }
}
