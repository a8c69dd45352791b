import { logError } from '../../core/log'
import { map, text } from '../../models/fieldTypes'
import { readJson } from '../../models/json'
import { Model } from '../../models/Model'
import { type Actions, TAG } from './action'
import type { ConnectedPage } from './ConnectedPage'
import { fileActions } from './fileActions'
import { httpActions } from './httpActions'
import { pageActions, titleActions } from './pageActions'
import { permissionActions } from './permissionActions'
import { userActions } from './userActions'
import { voiceActions } from './voiceActions'

class Message extends Model('H5Message', { action: text, data: map }) {}

/** Everything that one of our web pages may ask for, by its name. */
const actions: Actions = {
  ...pageActions,
  ...userActions,
  ...httpActions,
  ...permissionActions,
  ...voiceActions,
  ...fileActions,
}

/** Runs the action that a web page asks for. Unknown ones are ignored: a newer page may ask for more. */
export async function handlePageMessage(page: ConnectedPage, message: string) {
  if (page.isClosed) return
  try {
    const { action, data } = Message.fromJson(readJson(message))
    const allowed = page.trust === 'all' ? actions : titleActions
    if (Object.hasOwn(allowed, action)) await allowed[action]!(page, data)
  } catch (error) {
    logError(`处理JavaScript消息失败: ${error}`, TAG)
  }
}
