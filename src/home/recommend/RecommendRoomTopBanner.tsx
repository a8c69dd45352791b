/*
 * Draws the banner that invites into a room, with the faces of its members, its owner and a button
 * to accept. The invitation brings the functions that end it, and `RoomRecommendPopupManager`
 * decides when the banner goes and removes it. Here `isLeaving` only adds the class for sliding
 * out.
 */
import './recommend.css'
import { useLayoutEffect, useRef } from 'preact/hooks'
import { userTagsOf } from '../../account/userTagsOf'
import { Controller } from '../../core/Controller'
import { Countdown } from '../../core/Countdown'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { deviceLanguage } from '../../core/translations/language'
import { ImageButton } from '../../ui/AppButton'
import { Face } from '../../ui/people/UserAvatar'
import { dismissBySwipeUp } from '../dismissBySwipeUp'
import { AcceptButton, Owner } from './invitationParts'
import type { Invitation } from './RoomRecommendPopupManager'
import { TurningFaces } from './TurningFaces'

/**
 * The countdown is just for show on the button: reaching zero here closes nothing, as the manager
 * runs its own timer for that.
 */
class BannerController extends Controller {
  readonly countdown = this.own(new Countdown())

  constructor(readonly invitation: Invitation) {
    super()
    this.countdown.start(invitation.entrance.countdown)
  }
}

/** A banner at the top of the main page that invites into a room. */
export default screen(
  (invitation: Invitation) => new BannerController(invitation),
  (banner) => <RecommendRoomTopBanner banner={banner} />,
)

function RecommendRoomTopBanner({ banner }: { banner: BannerController }) {
  const box = useRef<HTMLElement>(null)
  // The cross calls `refuse`, which counts towards the limit of refusals, and a swipe calls
  // `dismiss`, which does not. Whichever comes first wins: once the banner is leaving, the others
  // do nothing.
  const { entrance, refuse, dismiss, accept, isLeaving } = banner.invitation
  const { owner, memberAvatars, tips } = entrance
  // Without an owner, or with one who has no tags, the joined text is empty and the line falls
  // back to its placeholder.
  const tags = owner ? userTagsOf(owner).map(({ name }) => name) : []
  useLayoutEffect(() => dismissBySwipeUp(box.current!, dismiss), [])
  return (
    <section ref={box} class={`recommend-banner ${isLeaving.value ? 'is-leaving' : ''}`} role="alert">
      <header class="flex w-full items-center gap-8 text-13">
        <TurningFaces avatars={memberAvatars} />
        <span class="min-w-0 flex-1 truncate">{tips}</span>
        <ImageButton source="assets/icons/white_close.png" imageSize={20} label={tr('关闭')} onTap={refuse} />
      </header>
      <div class="flex w-full items-center gap-12">
        <Face source={owner?.avatar} size={56} />
        <div class="min-w-0">
          <Owner owner={owner} />
          <p class="truncate pt-4 text-12 text-white/70">
            {tags.join(deviceLanguage() === 'en' ? ', ' : '、') || tr('暂无标签')}
          </p>
        </div>
      </div>
      <AcceptButton entrance={entrance} countdown={banner.countdown} onTap={accept} />
    </section>
  )
}
