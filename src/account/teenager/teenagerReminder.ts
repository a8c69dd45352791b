import { LocalStore } from '../../core/LocalStore'
import { find } from '../../core/services'
import { nowInSeconds } from '../../core/UserStore'
import { showTeenagerModeDialog } from './showTeenagerModeDialog'
import { hasTeenMode, isTeenModeOn } from './teenMode'

const WEEK_SECONDS = 7 * 24 * 3600

/** For `LaunchDialogQueue`: tells of the child lock once a week, until the real name is verified. */
export const teenagerReminder = {
  id: 'teenager_mode_dialog',

  async prepare() {
    const { session, myConfig } = find('UserStore')
    await session?.postLogin.done
    const config = myConfig.peek()
    const lastShown = LocalStore.get('teenager_mode_dialog_last_show_time') ?? 0
    // A day that is still to come was written by a clock that was ahead.
    const isLongAgo = Math.abs(nowInSeconds() - lastShown) > WEEK_SECONDS
    const isDue = hasTeenMode() && !isTeenModeOn() && config?.finishRealname === 0
    return isDue && isLongAgo ? remind : null
  },
}

function remind() {
  LocalStore.put('teenager_mode_dialog_last_show_time', nowInSeconds())
  return showTeenagerModeDialog()
}
