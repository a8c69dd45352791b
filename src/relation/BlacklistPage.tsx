/*
 * Shows the blocked users as a paged list with an unblock button in each row. The screen builds
 * the controller and the page reads its list; a row gets just a user and a callback. A tap
 * therefore goes to the controller, which asks first, and the row disappears when the user has
 * left the list.
 */
import { screen } from '../core/Slot'
import { tr } from '../core/translations'
import type { UserInfoModel } from '../models/user'
import { AppButton } from '../ui/AppButton'
import { PagedListView } from '../ui/list/PagedListView'
import { Page } from '../ui/Page'
import { UserAvatar } from '../ui/people/UserAvatar'
import { StatusView } from '../ui/StatusView'
import { BlacklistController } from './BlacklistController'

export default screen(
  () => new BlacklistController(),
  (blacklist) => <BlacklistPage blacklist={blacklist} />,
)

const BlacklistPage = ({ blacklist }: { blacklist: BlacklistController }) => (
  <Page title={tr('黑名单')}>
    <PagedListView
      list={blacklist.users}
      row={(user) => <BlockedUser user={user} onUnblock={() => blacklist.unblock(user.userId)} />}
      rowHeight={72}
      empty={<StatusView kind="good" text={tr('真不错，还没有坏人被关进来呢～')} />}
      endText={tr('•͈ᴗ⁃͈ 暂时没有更多坏人了 •͈ᴗ⁃͈')}
    />
  </Page>
)

/**
 * The height class `h-72` belongs to the `rowHeight` of 72 that the list is given: change both
 * together.
 */
const BlockedUser = ({ user, onUnblock }: { user: UserInfoModel; onUnblock: () => unknown }) => (
  <div class="flex h-72 items-center gap-12 px-20">
    <UserAvatar user={user} size={48} />
    <span dir="auto" class="min-w-0 flex-1 truncate text-16 font-semibold">
      {user.nickname}
    </span>
    <AppButton class="h-36 rounded-12 border border-white/15 px-12 text-14" onTap={onUnblock}>
      {tr('取消拉黑')}
    </AppButton>
  </div>
)
