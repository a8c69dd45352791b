/*
 * Lets the person pick friends from several lists and invite them into the room they are in. The
 * lists, the tabs and the set `invited` come from `UserPickerController`; `InviteFriends` adds the
 * sending. A tap on a row leads to `sendRoomInvite`, and `markInvited` then changes that row's
 * button through the signal.
 */
import type { Layer } from '../../core/layers'
import { logError } from '../../core/log'
import { screen } from '../../core/Slot'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { sendWritten } from '../../im/sendWritten'
import { customContent, writeMessage } from '../../im/writeMessage'
import { RoomInvite } from '../../models/chatKinds'
import type { UserInfoModel } from '../../models/user'
import { UserPickerController } from '../../relation/lists/UserPickerController'
import { AppButton } from '../../ui/AppButton'
import { AppNavBar } from '../../ui/AppNavBar'
import { PagedListView } from '../../ui/list/PagedListView'
import { GenderAgeTag } from '../../ui/people/GenderAgeTag'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { StatusView } from '../../ui/StatusView'
import { TabPageView } from '../../ui/tabs/TabPageView'
import { WaveTabBar } from '../../ui/tabs/WaveTabBar'
import { showToast } from '../../ui/toast'
import { closeWithRoom } from '../closeWithRoom'

export class InviteFriends extends UserPickerController {
  constructor(page: Layer) {
    super()
    // `sendRoomInvite` looks up the current room at each tap, so a page that outlived its room
    // would invite people into the next one.
    this.own(closeWithRoom(page))
  }

  /** Sends an invitation to the room that the person is in. */
  sendRoomInvite = async ({ userId }: UserInfoModel) => {
    // Gives nothing if there is no room, and also while the room's info has not come yet; in both
    // cases no invitation goes out.
    const room = find('RoomManager').room.peek()?.state.info.peek()
    if (!room) return logError('❌ 当前没有房间', 'room')
    // A function, so that `sendWritten` can have the message written when it needs it; the room in
    // it stays the one read at the tap.
    const invitation = () => writeMessage(userId, customContent('room_invite', RoomInvite.whole({ room })))
    const { sendMessage } = find('ImConversationService')
    // The text is different for each person and room, for instance `invite 7 to 12`.
    const answer = await sendWritten(`invite ${userId} to ${room.roomId}`, invitation, sendMessage, () =>
      this.markInvited(userId),
    )
    // A failure is told only while the page is still open, as nobody would know what the toast is
    // about later.
    if (answer && !answer.isSuccess && !this.isClosed) showToast(answer.errorMessage)
  }
}

export default screen(
  (page: Layer) => new InviteFriends(page),
  (friends) => <InviteFriendsPage friends={friends} />,
)

const InviteFriendsPage = ({ friends }: { friends: InviteFriends }) => (
  <div class="flex h-full flex-col">
    <AppNavBar title={tr('邀请好友')} />
    <WaveTabBar tabs={friends.tabs} labels={friends.lists.map(({ label }) => tr(label))} align="fill" />
    <TabPageView tabs={friends.tabs}>
      {friends.lists.map(({ label, users, empty, end }) => (
        <PagedListView
          key={label}
          list={users}
          row={(user) => <Friend friends={friends} user={user} />}
          rowHeight={72}
          empty={<StatusView kind="empty" text={tr(empty)} />}
          endText={tr(end)}
        />
      ))}
    </TabPageView>
  </div>
)

function Friend({ friends, user }: { friends: InviteFriends; user: UserInfoModel }) {
  // Reading the signal here draws the row again once its user is marked. Being invited changes
  // only the look and the words: the button keeps its action.
  const isInvited = friends.invited.value.has(user.userId)
  return (
    <div class="flex h-72 items-center gap-12 px-20">
      <UserAvatar user={user} size={48} scene="语音房头像点击" />
      <div class="flex min-w-0 flex-1 flex-col items-start gap-4">
        <span dir="auto" class="w-full truncate text-16 font-semibold">
          {user.nickname}
        </span>
        <GenderAgeTag gender={user.gender} birthday={user.birthday} />
      </div>
      <AppButton
        class={`h-36 min-w-66 rounded-12 border px-8 text-14 ${isInvited ? 'border-white/15 text-soft' : 'border-accent text-accent'}`}
        onTap={() => friends.sendRoomInvite(user)}
        takesOneTap
      >
        {isInvited ? tr('已邀请') : tr('邀请')}
      </AppButton>
    </div>
  )
}
