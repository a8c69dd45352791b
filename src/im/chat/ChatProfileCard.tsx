import { SoundCardItem } from '../../account/profile/SoundCardItem'
import { isFlagOn } from '../../core/remoteFlags'
import { tr } from '../../core/translations'
import type { UserInfoModel } from '../../models/user'
import { AppButton } from '../../ui/AppButton'
import { OpenRow } from '../../ui/list/OpenRow'
import { LevelBadge } from '../../ui/people/LevelBadge'
import { openPerson } from '../../ui/people/openPerson'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'
import { failureKind, StatusView } from '../../ui/StatusView'
import type { ChatPageController } from './ChatPageController'

const SCENE = '私聊头像'

/** The profile of the other, above the first message. It keeps its place from the start, whatever stands in it. */
export const ChatProfileCard = ({ chat }: { chat: ChatPageController }) => {
  const user = chat.peerUser.value
  const failure = chat.peerFailure.value
  return (
    <>
      {isFlagOn('is_switch') && <div class="h-40" /* `PeerPartyBar` may come here. */ />}
      <section class="relative isolate mx-16 my-12 grid h-114 grid-cols-1 items-center overflow-hidden rounded-20 bg-white/4">
        {user ? (
          <Profile user={user} chat={chat} />
        ) : failure ? (
          <StatusView
            kind={failureKind(failure)}
            text={failure.errorMessage || undefined}
            onTap={chat.loadPeer}
            imageSize={48}
            compact
          />
        ) : null}
      </section>
    </>
  )
}

const Profile = ({ user, chat }: { user: UserInfoModel; chat: ChatPageController }) => {
  const open = () => openPerson(user.userId, SCENE)
  const hasVoice = !!user.soundCard?.url
  return (
    <OpenRow class="flex h-full items-center gap-16 px-16" onOpen={open}>
      {/* In a layer of its own, or Safari blurs it piece by piece, with hard edges between them. As such a layer itself it
          would be blurred anew for each frame of whatever moves on the page. */}
      <div class="absolute inset-0 -z-1 will-change-transform">
        <AppImage class="size-full! scale-150 blur-[45px]" source={user.avatar} width={335} />
      </div>
      <div class="absolute inset-0 -z-1 bg-black/40" />
      <div class="relative shrink-0 pb-8">
        <UserAvatar user={user} frameId={user.avatarFrameId} size={62} scene={SCENE} />
        <AppButton
          class="absolute bottom-0 left-1/2 h-20 -translate-x-1/2 rounded-10 bg-white pr-4 pl-8 text-11 font-medium whitespace-nowrap text-page"
          onTap={open}
        >
          {tr('主页')}
          <AppImage source="assets/icons/nav_push.png" width={12} height={12} color="#10101a" />
        </AppButton>
      </div>
      {/* As high as with a voice, which comes later than the rest: the name would move. */}
      <div class="min-h-80 min-w-0 flex-1">
        <h2 class="flex items-center gap-6 text-16 font-semibold">
          <span dir="auto" class="max-w-120 truncate">
            {user.nickname}
          </span>
          <AppImage source={`assets/icons/tag_${user.gender === 1 ? 'male' : 'female'}.png`} width={14} height={14} />
          {user.level !== null && <LevelBadge level={user.level} height={22} />}
        </h2>
        <p
          dir="auto"
          class={`own-direction mt-4 text-12 leading-normal wrap-anywhere text-white/60 ${hasVoice ? 'line-clamp-1' : 'line-clamp-2'}`}
        >
          {user.shortIntro || tr('TA 很懒，什么都没有留下')}
        </p>
        {hasVoice && (
          <div class="mt-8 flex">
            <SoundCardItem player={chat.soundPlayer} like={chat.soundLike} />
          </div>
        )}
      </div>
    </OpenRow>
  )
}
