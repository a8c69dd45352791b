import './recommend.css'
import { userTagsOf } from '../../account/userTagsOf'
import { Controller } from '../../core/Controller'
import { Countdown } from '../../core/Countdown'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { ImageButton } from '../../ui/AppButton'
import { AvatarStack } from '../../ui/people/AvatarStack'
import { Face } from '../../ui/people/UserAvatar'
import { AcceptButton, Owner } from './parts'
import type { Invitation } from './RoomRecommendPopupManager'

class BannerController extends Controller {
  readonly countdown = this.own(new Countdown())

  constructor(readonly invitation: Invitation) {
    super()
    this.countdown.start(invitation.entrance.countdown)
  }
}

export default screen(
  (invitation: Invitation) => new BannerController(invitation),
  (banner) => <RecommendRoomTopBanner banner={banner} />,
)

function RecommendRoomTopBanner({ banner }: { banner: BannerController }) {
  const { entrance, close, accept } = banner.invitation
  const { owner, memberAvatars, tips } = entrance
  const tags = owner ? userTagsOf(owner).map(({ name }) => name) : []
  return (
    <section class="recommend-banner" role="alert">
      <header class="flex w-full items-center gap-8 text-13">
        <AvatarStack avatars={memberAvatars} size={24} overlap={8} maxShown={3} total={3} borderWidth={1} />
        <span class="min-w-0 flex-1 truncate">{tips}</span>
        <ImageButton source="assets/icons/white_close.png" imageSize={20} label={tr('关闭')} onTap={close} />
      </header>
      <div class="flex w-full items-center gap-12">
        <Face source={owner?.avatar} size={56} />
        <div class="min-w-0">
          <Owner owner={owner} />
          <p class="truncate pt-4 text-12 text-white/70">{tags.join('、') || tr('暂无标签')}</p>
        </div>
      </div>
      <AcceptButton entrance={entrance} countdown={banner.countdown} onTap={accept} />
    </section>
  )
}
