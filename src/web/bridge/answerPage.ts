import { logError } from '../../core/log'
import { readJson } from '../../models/json'
import { map, text } from '../../models/kinds'
import { Model } from '../../models/Model'
import type { CallPage } from '../page/callPage'
import type { WebPageController } from '../page/WebPageController'
import type { Action } from './action'
import { pageActions } from './pageActions'

class Message extends Model('H5Message', { action: text, data: map }) {}

const actions: Readonly<Record<string, Action>> = { ...pageActions }

/** Does what one of our web pages asks for. What nobody knows is passed over: a newer page may ask for more. */
export function answerPage(web: WebPageController, message: string, call: CallPage) {
  try {
    const { action, data } = Message.fromJson(readJson(message))
    if (Object.hasOwn(actions, action)) actions[action]!(web, data, call)
  } catch (error) {
    logError(`处理JavaScript消息失败: ${error}`, 'WebPage')
  }
}
