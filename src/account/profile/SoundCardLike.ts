/*
 * Likes or unlikes a voice card optimistically. The state lives in the UserStore's record of the
 * person, so whatever reads that record sees the change too. A tap writes the new state first and
 * then asks the server; success writes it again and greets, refusal writes the opposite back.
 */
import { find } from '../../core/services'
import { likedVoiceMessages } from '../../im/writeMessage'
import type { ImMessage } from '../../models/im'
import { whenDone, whenRefused } from '../../net/whenDone'
import { showToast } from '../../ui/toast'
import { likeSoundCard } from './profileApi'

const sendDirectly = (message: ImMessage) => find('ImConversationService').sendMessage(message)

/** The heart beside somebody's voice. A like shows at once, and greets them. */
export class SoundCardLike {
  /**
   * Set before the first await, so a second tap during a request is ignored.
   */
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
    const isLiked = !card.isLiked
    this.isAsking = true
    this.show(isLiked)
    // For an unliked card isLiked is true here: success sends the greetings, a refusal shows false
    // again. Taking a like back sends no message.
    const request = whenDone(likeSoundCard(card.id, isLiked), () => {
      this.show(isLiked)
      if (isLiked) for (const message of likedVoiceMessages(this.userId)) void this.send(message)
    })
    const answer = await whenRefused(request, () => this.show(!isLiked))
    this.isAsking = false
    if (!answer.isSuccess && answer.status !== 'cancelled') showToast(answer.errorMessage)
  }

  /**
   * Does nothing when the store has no voice card for the person, which may have changed since the
   * tap.
   */
  private show(isLiked: boolean) {
    const person = find('UserStore').person(this.userId)
    const { soundCard } = person.peek() ?? {}
    if (soundCard) person.change({ soundCard: soundCard.with({ isLiked }) })
  }
}
