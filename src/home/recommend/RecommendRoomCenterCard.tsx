/*
 * Shows an invitation as a card and closes its dialog with the person's answer. The dialog's
 * arguments supply the room and the seconds left. The button answers 'accepted' and the cross
 * 'refused', while running out of time closes without an answer. Whoever opened the card acts on
 * that result; the card itself enters no room.
 */
import './recommend.css'
import { Controller } from '../../core/Controller'
import { Countdown } from '../../core/Countdown'
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import type { RecommendRoomEntrance } from '../../models/party'
import { WithClose } from '../../ui/layers/WithClose'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { AcceptButton, Owner } from './invitationParts'

class CardController extends Controller {
  readonly entrance = this.dialog.arguments
  readonly countdown = this.own(new Countdown())

  /**
   * With a countdown of 10 the card closes after 11 seconds, which leaves the last number time to
   * run down. With 0 no timer is set, and the card stays until somebody answers.
   */
  constructor(private dialog: Layer<RecommendRoomEntrance, 'accepted' | 'refused'>) {
    super()
    const { countdown } = this.entrance
    this.countdown.start(countdown)
    // An invitation that ran out is not one that was refused.
    if (countdown > 0) this.later((countdown + 1) * 1000, () => this.dialog.close())
  }

  accept = () => this.dialog.close('accepted')
  refuse = () => this.dialog.close('refused')
}

/** A card in the middle of the screen that invites into a room. */
export default screen(
  (dialog: Layer<RecommendRoomEntrance, 'accepted' | 'refused'>) => new CardController(dialog),
  (card) => (
    <WithClose icon="assets/icons/notification_tips_close.png" onClose={card.refuse}>
      <section class="recommend-card">
        <UserAvatar user={card.entrance.owner} size={88} isLive onTap={null} />
        <Owner owner={card.entrance.owner} />
        <p class="text-center text-14 leading-normal text-white/80">{card.entrance.tips}</p>
        <AcceptButton entrance={card.entrance} countdown={card.countdown} onTap={card.accept} />
      </section>
    </WithClose>
  ),
)
