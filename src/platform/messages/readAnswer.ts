import { isObject, readSkippingBroken } from '../../models/fieldTypes'
import { ImCode } from '../../models/im'
import { readJson } from '../../models/json'
import type { ImAnswer } from './MessageService'

export type Readable<M> = (new () => M) & { fromJson(json: unknown): any }
type Hear = (trouble: unknown) => void

export const done: ImAnswer = { code: ImCode.done, desc: '', data: null }
export const failedWith = (code: number): ImAnswer<never> => ({ code, desc: '', data: null })

/** Reads what the service sends by itself. Broken rows are left out of their lists. */
export const readEvent = <M>(text: string, as: Readable<M>, onTrouble: Hear): M =>
  readSkippingBroken(() => as.fromJson(readJson(text)), onTrouble)

/** Reads the answer to a request. One that cannot be read counts as `noAnswer`. */
export function readAnswer<M>(text: string, as: Readable<M> | undefined, onTrouble: Hear): ImAnswer<M> {
  try {
    const answer = readJson(text)
    if (!isObject(answer)) throw new TypeError('the answer is no object')
    const code = Number(answer.code)
    const read = () => (code === ImCode.done && as ? as.fromJson(answer.data) : null)
    return { code, desc: String(answer.desc ?? ''), data: readSkippingBroken<M | null>(read, onTrouble) }
  } catch (error) {
    onTrouble(error)
    return failedWith(ImCode.noAnswer)
  }
}
