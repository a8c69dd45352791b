import { logError } from '../../core/log'
import { type Fields, Model, maybe, text, type Values } from '../../models/Model'
import type { ConnectedPage } from './ConnectedPage'

export const TAG = 'WebPage'

/** Runs when one of our web pages asks for it, with the data that the page has sent. */
type Action = (page: ConnectedPage, data: object) => unknown
export type Actions = Readonly<Record<string, Action>>

/** An action without an answer. Data that does not fit `fields` is refused. */
export function action<F extends Fields>(fields: F, run: (page: ConnectedPage, data: Values<F>) => unknown): Action {
  const Data = Model('H5Data', fields)
  return (page, data) => run(page, Data.fromJson(data))
}

interface AnsweredAction<F extends Fields> {
  /** The name of the page's function that takes the request's id and the answer. */
  callback: string
  fields?: F
  /** The fields that must not be missing. */
  needs?: readonly (keyof Values<F>)[]
  /** Logged when one of them is missing. */
  whenMissing?: string
  run(page: ConnectedPage, data: Values<F>): unknown
  whenFailed: {
    log: string
    /** The page's function for failures, where that is another one. */
    callback?: string
    answer(error: Error): unknown
  }
}

/** Thrown when the page has asked for something impossible. Its text is the answer; the app itself has not failed. */
export class Refusal extends Error {}

const Id = Model('H5Request', { requestId: maybe(text) })

/** An action that answers the page, by the id that the page has given its request. */
export function actionWithAnswer<F extends Fields>(options: AnsweredAction<F>): Action {
  const { callback, needs = [], whenMissing = 'H5操作缺少requestId', whenFailed } = options
  const Data = Model('H5Data', options.fields ?? ({} as F))
  return async (page, data) => {
    const { requestId } = Id.fromJson(data)
    if (requestId === null) return logError(whenMissing, TAG)
    try {
      const asked = Data.fromJson(data) as Values<F>
      if (needs.some((key) => asked[key] === null)) return logError(whenMissing, TAG)
      page.call(callback, requestId, await options.run(page, asked))
    } catch (failure) {
      const error = failure instanceof Error ? failure : new Error(String(failure))
      logError(error instanceof Refusal ? error.message : `${whenFailed.log}: ${error}`, TAG)
      page.call(whenFailed.callback ?? callback, requestId, whenFailed.answer(error))
    }
  }
}
