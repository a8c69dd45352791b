import { logError } from '../../core/log'
import { type Fields, Model, maybe, text, type Values } from '../../models/Model'
import type { LivePage } from './LivePage'

export const TAG = 'WebPage'

/** One thing that our web pages can ask for. */
export type Action = (page: LivePage, data: object) => unknown
export type Actions = Readonly<Record<string, Action>>

/** An action that nobody waits for. What is of another kind than `fields` say is refused. */
export function action<F extends Fields>(fields: F, run: (page: LivePage, data: Values<F>) => unknown): Action {
  const Data = Model('H5Data', fields)
  return (page, data) => run(page, Data.fromJson(data))
}

interface Question<F extends Fields> {
  /** The page's function that takes the answer, after the request's id. */
  to: string
  fields?: F
  /** Without these there is nothing to do. */
  needs?: readonly (keyof Values<F>)[]
  /** Logged where one of them is missing. */
  whenMissing?: string
  run(page: LivePage, data: Values<F>): unknown
  whenFailed: {
    log: string
    /** Where failures are answered in another place. */
    to?: string
    answer(error: Error): unknown
  }
}

/** Thrown where the page asked for what there is not: an answer, and no trouble of the app's. */
export class Refusal extends Error {}

const Id = Model('H5Request', { requestId: maybe(text) })

/** An action that answers, by the id that the page has given its request. */
export function question<F extends Fields>(it: Question<F>): Action {
  const { to, needs = [], whenMissing = 'H5操作缺少requestId', whenFailed } = it
  const Data = Model('H5Data', it.fields ?? ({} as F))
  return async (page, data) => {
    const { requestId } = Id.fromJson(data)
    if (requestId === null) return logError(whenMissing, TAG)
    try {
      const asked = Data.fromJson(data) as Values<F>
      if (needs.some((key) => asked[key] === null)) return logError(whenMissing, TAG)
      page.call(to, requestId, await it.run(page, asked))
    } catch (failure) {
      const error = failure instanceof Error ? failure : new Error(String(failure))
      logError(error instanceof Refusal ? error.message : `${whenFailed.log}: ${error}`, TAG)
      page.call(whenFailed.to ?? to, requestId, whenFailed.answer(error))
    }
  }
}
