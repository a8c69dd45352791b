/*
 * Shows the signed-in user's own profile as a column of tappable rows, with the voice card and the
 * album strip below. The controller holds the state and the edit actions; the page reads its
 * signals and hands its methods to the rows. Until the user record is there, the four profile rows
 * get no tap handler and their values stay blank, while the voice card and album keep theirs.
 */
import type { ComponentChildren } from 'preact'
import { birthDateOf } from '../../core/birthDateOf'
import { formatEpochMillis } from '../../core/formatEpochMillis'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { Page } from '../../ui/Page'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { SettingsRow } from '../settings/SettingsRow'
import { AlbumStrip } from './AlbumStrip'
import { EditProfileController } from './EditProfileController'
import { SoundCardItem } from './SoundCardItem'

export default screen(
  () => new EditProfileController(),
  (profile) => <EditProfilePage profile={profile} />,
)

function EditProfilePage({ profile }: { profile: EditProfileController }) {
  const me = profile.me.value
  // A missing record or birthday goes in as 0. The row formats a date only if birthDateOf returned
  // one, and otherwise stays blank.
  const birthday = birthDateOf(me?.birthday ?? 0)
  return (
    <Page title={tr('编辑资料')}>
      <div class="px-20 pt-12 pb-safe">
        <SettingsRow label={tr('头像')} hasArrow onTap={me && profile.editAvatar}>
          <UserAvatar user={me} size={48} frameId={me?.avatarFrameId} onTap={null} />
        </SettingsRow>
        <SettingsRow label={tr('个性签名')} hasArrow onTap={me && profile.editSignature}>
          <Value>{me?.shortIntro}</Value>
        </SettingsRow>
        <SettingsRow label={tr('昵称')} hasArrow onTap={me && profile.editNickname}>
          <Value>{me?.nickname}</Value>
        </SettingsRow>
        <SettingsRow label={tr('生日')} hasArrow onTap={me && profile.editBirthday}>
          <Value>{birthday && formatEpochMillis(birthday.getTime(), 'yyyy/MM/dd')}</Value>
        </SettingsRow>
        <SoundCardRow profile={profile} />
        <AlbumStrip album={profile.album} onTap={profile.openAlbum} />
      </div>
    </Page>
  )
}

/**
 * Truncates, so a long signature stays on one line of its row.
 */
const Value = ({ children }: { children: ComponentChildren }) => (
  <span class="ml-16 truncate text-14 text-white/60">{children}</span>
)

/**
 * Has three states: no card shows at most the load failure, a card without a url adds the "待完善"
 * badge, and a card with a url puts the player over the row. The wrapper is `relative` because the
 * player is positioned against it; as a sibling of the row, it takes its own taps.
 */
function SoundCardRow({ profile }: { profile: EditProfileController }) {
  const card = profile.soundCard.value
  return (
    <div class="relative">
      <SettingsRow label={tr('声音名片')} hasArrow onTap={profile.openSoundCard}>
        <Value>{profile.soundCard.failure.value?.errorMessage}</Value>
        {card && !card.url && <span class="rounded-14 bg-accent px-12 text-14 leading-28">{tr('待完善')}</span>}
      </SettingsRow>
      {/* Over the row, before its arrow: a button can't hold another one. */}
      {card?.url && (
        <span class="absolute inset-y-0 end-22 flex items-center">
          <SoundCardItem player={profile.soundPlayer} />
        </span>
      )}
    </div>
  )
}
