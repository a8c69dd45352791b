/*
 * Decides after the login whether the child lock dialog is due, and hands back a function that
 * notes the time and opens it.
 */
import { LocalStore } from '../../core/LocalStore'
import { find } from '../../core/services'
import { deviceNow, passedSince } from '../../platform/serverClock'
import { showTeenagerModeDialog } from './showTeenagerModeDialog'
import { hasTeenMode, isTeenModeOn } from './teenMode'

const WEEK_MS = 7 * 24 * 3600_000

/** For `LaunchDialogQueue`: tells of the child lock once a week, until the real name is verified. */
export const teenagerReminder = {
  id: 'teenager_mode_dialog',

  async prepare() {
    const { session, myConfig } = find('UserStore')
    await session?.postLogin.done
    const config = myConfig.peek()
    const lastShown = LocalStore.get('teenager_mode_dialog_last_show_time') ?? 0
    const isLongAgo = passedSince(lastShown * 1000) > WEEK_MS
    const isDue = hasTeenMode() && !isTeenModeOn() && config?.finishRealname === 0
    return isDue && isLongAgo ? remind : null
  },
}

/**
 * The time is noted when the dialog shows, not in `prepare`, so one that was due but never got its
 * turn stays due. It is kept in seconds, hence the `* 1000` on reading.
 */
function remind() {
  LocalStore.put('teenager_mode_dialog_last_show_time', Math.floor(deviceNow() / 1000))
  return showTeenagerModeDialog()
}
