import { Controller } from '../../core/Controller'
import { type Reactive, reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { ElementType, ImConversation, type ImMessage } from '../../models/im'

const BEHIND_ALL = Number.MAX_SAFE_INTEGER

/** The list of chats shows what one wrote at once, also while it is on its way, and when it could not be sent. */
export class UnsentWords extends Controller {
  /** The newest to each person. What could not be sent waits in its chat to be tried again. */
  private readonly words = reactive<Words>(new Map())
  private readonly leaving = reactive<Words>(new Map())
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
    // One may come from the chat in which they were written.
    for (const message of this.service.allLeaving()) this.hear(message)
    void this.load()
  }

  /** The chats with them: also those in which nothing else was ever said. */
  among(conversations: readonly ImConversation[]): readonly ImConversation[] {
    const words = new Map([...this.words.value, ...this.leaving.value])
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
    if (message.groupId) return
    const peer = message.peerOf(find('UserStore').userId)
    if (message.status === 'sending') return put(this.leaving, peer, message.with({ after: BEHIND_ALL }))
    if (message.status === 'failed') put(this.words, peer, message)
    if (this.leaving.peek().get(peer)?.id === message.id) put(this.leaving, peer, null)
    const known = this.words.peek().get(peer)
    if (known && message.status === null && (known.id === message.id || message.place > known.place)) void this.load()
  }
}

type Words = ReadonlyMap<number, ImMessage>

function put(words: Reactive<Words>, peer: number, message: ImMessage | null) {
  const changed = new Map(words.peek())
  if (message) changed.set(peer, message)
  else changed.delete(peer)
  words.value = changed
}
