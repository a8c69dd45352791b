import type { UserInfoModel } from '../../../src/models/user'
import { AppButton } from '../../../src/ui/AppButton'
import { Face } from '../../../src/ui/people/UserAvatar'

/** A row of a list, as plain as the app has them. */
export const PersonRow = ({ user }: { user: UserInfoModel }) => (
  <div class="flex h-72 items-center gap-12 px-20">
    <Face source={user.avatar} size={48} />
    <p class="min-w-0 flex-1 truncate text-16 font-semibold">{user.nickname}</p>
    <AppButton class="h-36 rounded-12 border border-white/15 px-12 text-14" onTap={() => {}}>
      关注
    </AppButton>
  </div>
)
