import { deviceConstants } from '../core/device'
import { LocalStore } from '../core/LocalStore'
import { setLogReceivers } from '../core/log'
import { effect } from '../core/reactive'
import { find } from '../core/services'
import { settings } from '../core/settings'
import { text } from '../models/Model'
import { AppRequest } from '../net/AppRequest'
import { BrowserFileLogger } from '../platform/fileLogger'
import { directories } from '../platform/files'
import { LogUploadHandler } from './LogUploadHandler'
import { currentLifecycleState } from './lifecycle'

/** From now on each line of the log also goes to a file, which the server can ask for. */
export function initFileLogger() {
  const directory = `${directories.cache}/pelmo`
  const header = `Lumiq ${deviceConstants()?.appVersion ?? ''}`
  const logger = new BrowserFileLogger({ files: find('Files'), directory, findKey, header })
  setLogReceivers({ file: logger })
  effect(() => {
    if (currentLifecycleState.value === 'paused') void logger.flush() // it may be the end
  })
  find('ImMessageHub').register(new LogUploadHandler(directory, logger))
}

/** The public key that logs are sealed with: from the settings or the local cloud; offline, the last one known. */
async function findKey(): Promise<string> {
  if (settings.logKey) return settings.logKey
  const { data } = await AppRequest.get('/api/v1/common/log_key', { as: text })
  if (data) LocalStore.put('log_key', data)
  return data ?? LocalStore.get('log_key') ?? ''
}
