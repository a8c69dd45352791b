import { deviceConstants } from '../core/device'
import { setLogReceivers } from '../core/log'
import { effect } from '../core/reactive'
import { find } from '../core/services'
import { settings } from '../core/settings'
import { openFileLogger } from '../platform/fileLogger'
import { directories } from '../platform/files'
import { LogUploadHandler } from './LogUploadHandler'
import { currentLifecycleState } from './lifecycle'

/** From now on each line of the log also goes to a file, which the server can ask for. */
export async function initFileLogger() {
  const directory = `${directories.cache}/pelmo`
  const logger = await openFileLogger({
    files: find('Files'),
    directory,
    secret: settings.logSecret,
    header: `Lumiq ${deviceConstants()?.appVersion ?? ''}`,
  })
  if (!logger) return
  setLogReceivers({ file: logger })
  effect(() => {
    if (currentLifecycleState.value === 'paused') void logger.flush() // it may be the end
  })
  find('ImMessageHub').register(new LogUploadHandler(directory, logger))
}
