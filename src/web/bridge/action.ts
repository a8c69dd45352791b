import { type Fields, Model, type Values } from '../../models/Model'
import type { CallPage } from '../page/callPage'
import type { WebPageController } from '../page/WebPageController'

/** One thing that our web pages can ask for. `call` answers the very page that asked. */
export type Action = (web: WebPageController, data: object, call: CallPage) => unknown

/** What is of another kind than `fields` say is refused. */
export function action<F extends Fields>(
  fields: F,
  run: (web: WebPageController, data: Values<F>, call: CallPage) => unknown,
): Action {
  const Data = Model('H5Data', fields)
  return (web, data, call) => run(web, Data.fromJson(data), call)
}
