/*
 * Draws the head of a room, both while one enters and once inside. The two bars share the box with
 * cover, title and id, which is filled from a preview at first and from the room's live info
 * later. Inside, the bar adds a button to follow the room, the faces of its members and the side
 * menu. Following changes the local state after the request, and that state in turn takes the
 * button away.
 */
import type { ComponentChildren } from 'preact'
import { tr } from '../../core/translations'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { BackButton } from '../../ui/AppNavBar'
import { MarqueeText } from '../../ui/marquee/MarqueeText'
import { AvatarStack } from '../../ui/people/AvatarStack'
import { AppImage } from '../../ui/picture/AppImage'
import { runAction } from '../../ui/runAction'
import { showToast } from '../../ui/toast'
import { showRoomUsersSheet } from '../people/RoomUsersSheet'
import type { RoomController } from '../RoomController'
import type { RoomPreview } from '../RoomManager'
import { followRoom } from '../roomApi'
import { showRoomSideMenu } from './RoomSideMenu'

/** Which room this is, and who is here. */
export const RoomTopBar = ({ room }: { room: RoomController }) => (
  <header class="flex h-44 items-center gap-8 pr-12">
    <BackButton />
    <RoomName preview={room.state.info.value}>
      <FollowButton room={room} />
    </RoomName>
    <span class="flex-1" />
    <Members room={room} />
    <ImageButton
      class="size-24"
      source="assets/icons/nav_more_v.png"
      label={tr('更多')}
      onTap={() => showRoomSideMenu(room)}
    />
  </header>
)

/** Shown while the person enters. */
export const EnteringTopBar = ({ preview }: { preview?: RoomPreview }) => (
  <header class="flex h-44 items-center gap-8 pr-12">
    <BackButton />
    {preview && <RoomName preview={preview} />}
  </header>
)

/**
 * Copes with a null preview: the cover falls back to a pale square of the same size, and title and
 * id stay blank. The box therefore keeps its height when the info arrives. Children stand at its
 * end, which is how the follow button gets inside.
 */
const RoomName = ({ preview, children }: { preview: RoomPreview | null; children?: ComponentChildren }) => (
  <div class="flex h-44 min-w-0 items-center gap-8 rounded-22 bg-black/20 pr-8 pl-6">
    <AppImage
      class="rounded-8"
      source={preview?.cover}
      width={32}
      height={32}
      placeholder={<span class="size-32 rounded-8 bg-white/20" />}
    />
    <div class="min-w-0">
      <h1 class="text-14 font-semibold">
        <MarqueeText class="block max-w-120">{preview?.title}</MarqueeText>
      </h1>
      <p class="truncate font-number text-11 text-white/60">ID {preview?.publicId}</p>
    </div>
    {children}
  </div>
)

/**
 * Compares with exactly 0, so the button does not flash up while myInfo is still unknown. Once
 * follow sets isFollow to 1, the comparison fails and the button goes.
 */
const FollowButton = ({ room }: { room: RoomController }) =>
  room.state.myInfo.value?.isFollow === 0 ? (
    <ImageButton
      class="size-28"
      imageSize={28}
      source="assets/images/room/icon_top_follow.png"
      label={tr('关注')}
      onTap={() => follow(room)}
    />
  ) : null

/**
 * A falsy result of runAction ends it here: the button stays for another try and no success is
 * announced. The state is changed locally, without fetching myInfo again.
 */
async function follow(room: RoomController) {
  if (!(await runAction(room, () => followRoom(room.id)))) return
  room.state.myInfo.change({ isFollow: 1 })
  showToast(tr('关注成功'))
}

const Members = ({ room }: { room: RoomController }) => {
  // The members are a map, so its values are spread into an array before the avatars are picked.
  const faces = [...room.state.members.value.values()].map(({ avatar }) => avatar)
  // Null means not known yet, which differs from 0. With null the label has no number and the
  // stack gets undefined; with 12 the label ends in 12.
  const total = room.state.onlineCount.value
  return (
    <AppButton
      class="flex h-44 items-center"
      label={total === null ? tr('在线用户') : `${tr('在线用户')} ${total}`}
      onTap={() => showRoomUsersSheet(room)}
    >
      <AvatarStack avatars={faces} size={24} overlap={8} maxShown={4} total={total ?? undefined} />
    </AppButton>
  )
}
