import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { ApiResponse } from '../../net/ApiResponse'
import { whenDone } from '../../net/whenDone'
import { refreshSelfInfo } from '../ownUser'
import { type ProfileChanges, updateUserProfile } from './profileApi'

/** Changes how the signed-in user looks to others, and to themselves on every page. */
export async function updateProfile(changes: ProfileChanges) {
  const user = find('UserStore')
  if (!user.session) return new ApiResponse<never>({ status: 'networkError', message: tr('用户未登录') })
  return whenDone(updateUserProfile(changes), () => {
    user.mineInfo.change(changes)
    // Tried again for a while when it fails: what was changed shows already, and nobody waits for the rest.
    void refreshSelfInfo()
  })
}
