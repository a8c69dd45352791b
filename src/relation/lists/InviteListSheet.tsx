/*
 * Shows a bottom sheet of people from recent chats, and closes with the one who is picked. The ids
 * it is opened with are marked as invited before anything is drawn, and their rows get no tap
 * handler. The picked user is handed back as the result of the sheet; no invitation is sent from
 * here, so that is left to whoever opened it.
 */
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import type { UserInfoModel } from '../../models/user'
import { AppButton } from '../../ui/AppButton'
import { BottomSheetFrame } from '../../ui/layers/BottomSheetFrame'
import { PagedListView } from '../../ui/list/PagedListView'
import { GenderAgeTag } from '../../ui/people/GenderAgeTag'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { StatusView } from '../../ui/StatusView'
import { UserPickerController } from './UserPickerController'

class InviteList extends UserPickerController {
  constructor(readonly sheet: Layer<readonly number[], UserInfoModel>) {
    super()
    // The ids add up in one set, so a repeated id does no harm: 3, 5, 3 leaves 3 and 5.
    for (const userId of sheet.arguments) this.markInvited(userId)
  }
}

/** People from recent chats, to choose one. The ids that it opens with were asked already: they can't be chosen. */
export default screen(
  (sheet: Layer<readonly number[], UserInfoModel>) => new InviteList(sheet),
  ({ sheet, lists: [recent], invited }) => (
    <BottomSheetFrame class="flex h-518 flex-col">
      <h2 class="px-20 pt-12 pb-10 text-16 font-semibold">{tr(recent.label)}</h2>
      <div class="flex min-h-0 flex-1 flex-col">
        <PagedListView
          list={recent.users}
          row={(user) => (
            <PersonRow user={user} onInvite={invited.value.has(user.userId) ? null : () => sheet.close(user)} />
          )}
          rowHeight={80}
          empty={<StatusView kind="empty" text={tr(recent.empty)} />}
          endText={tr(recent.end)}
        />
      </div>
    </BottomSheetFrame>
  ),
)

/**
 * A null `onInvite` decides both look and behaviour: the button turns from filled to outlined,
 * reads 已邀请, and has nothing to call. The `h-80` has to agree with the `rowHeight` of the list
 * above.
 */
const PersonRow = ({ user, onInvite }: { user: UserInfoModel; onInvite: (() => void) | null }) => (
  <div class="flex h-80 items-center gap-12 px-20">
    <UserAvatar user={user} size={48} scene="邀请列表头像点击" />
    <div class="flex min-w-0 flex-1 flex-col items-start gap-4">
      <span dir="auto" class="w-full truncate text-16 font-semibold">
        {user.nickname}
      </span>
      {user.gender > 0 && <GenderAgeTag gender={user.gender} birthday={user.birthday} />}
    </div>
    <AppButton
      class={`h-32 min-w-66 rounded-12 px-8 text-14 font-medium ${onInvite ? 'bg-accent text-white' : 'border border-white/15 text-white/60'}`}
      onTap={onInvite}
    >
      {onInvite ? tr('邀请') : tr('已邀请')}
    </AppButton>
  </div>
)
