/*
 * Holds what the card and the banner have in common: the line about the owner and the button to
 * accept. Without an owner the line stays but is empty, as gender, age and constellation need
 * somebody to describe.
 */
import type { Countdown } from '../../core/Countdown'
import { tr } from '../../core/translations'
import type { RecommendRoomEntrance } from '../../models/party'
import type { UserInfoModel } from '../../models/user'
import { AppButton } from '../../ui/AppButton'
import { ConstellationTag } from '../../ui/people/ConstellationTag'
import { GenderAgeTag } from '../../ui/people/GenderAgeTag'

/** The owner of the room that is recommended. */
export const Owner = ({ owner }: { owner: UserInfoModel | null }) => (
  <p class="flex max-w-full items-center gap-6">
    <b dir="auto" class="truncate text-16">
      {owner?.nickname}
    </b>
    {owner && (
      <span class="flex rounded-8 bg-page/50">
        <GenderAgeTag gender={owner.gender} birthday={owner.birthday} />
      </span>
    )}
    {owner && <ConstellationTag class="text-12 text-white/80" birthday={owner.birthday} />}
  </p>
)

interface Props {
  entrance: RecommendRoomEntrance
  countdown: Countdown
  onTap: () => void
}

/**
 * An empty name for the button counts as none and gives the standard label. The seconds are shown
 * only above 0; at 0 the number vanishes, but the button can still be tapped.
 */
export const AcceptButton = ({ entrance, countdown, onTap }: Props) => (
  <AppButton class="h-44 w-scaled-215 gap-6 rounded-22 bg-accent text-16 font-semibold" onTap={onTap}>
    {entrance.buttonName || tr('接受邀请')}
    {countdown.seconds.value > 0 && <span class="font-number">{countdown.seconds.value}s</span>}
  </AppButton>
)
