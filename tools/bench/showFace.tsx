import { showPage } from '../../src/ui/layers/open'
import { UserAvatar } from '../../src/ui/people/UserAvatar'

/** Opens a page with somebody's face on it. */
export const showFace = (user: { userId: number; nickname: string; avatar: string }) =>
  void showPage('bench_face', () => (
    <div class="grid h-full place-items-center">
      <UserAvatar user={user} size={48} />
    </div>
  ))
