import { find } from '../../core/services'
import { likedVoiceMessages } from '../../im/writeMessage'
import type { ImMessage } from '../../models/im'
import { showToast } from '../../ui/toast'
import { likeSoundCard } from './profileApi'

const sendDirectly = (message: ImMessage) => find('ImConversationService').sendMessage(message)

/** The heart beside somebody's voice. A like shows at once, and greets them. */
export class SoundCardLike {
  private isAsking = false

  constructor(
    private userId: number,
    /** How the greeting is sent: a chat checks it first. */
    private send: (message: ImMessage) => unknown = sendDirectly,
  ) {}

  private get card() {
    return find('UserStore').cachedUserInfo(this.userId)?.soundCard ?? null
  }
  get isOn(): boolean {
    return this.card?.isLiked ?? false
  }

  toggle = async () => {
    const { card, isAsking } = this
    if (!card || isAsking) return
    const { session } = find('UserStore')
    const isLiked = !card.isLiked
    this.isAsking = true
    this.show(isLiked)
    const { isSuccess, errorMessage } = await likeSoundCard(card.id, isLiked)
    this.isAsking = false
    if (session?.isClosed) return
    if (!isSuccess) {
      this.show(!isLiked)
      showToast(errorMessage)
    } else if (isLiked) for (const message of likedVoiceMessages(this.userId)) void this.send(message)
  }

  private show(isLiked: boolean) {
    const store = find('UserStore')
    const user = store.userCache.peek().get(this.userId)
    if (user?.soundCard) store.cache(user.with({ soundCard: user.soundCard.with({ isLiked }) }))
  }
}
