import { ImCode } from '../../models/im'
import { readJson } from '../../models/json'
import { isObject, readWhatCanBe } from '../../models/kinds'
import type { ImAnswer } from './MessageService'

export type Readable<M> = (new () => M) & { fromJson(json: unknown): any }
type Hear = (trouble: unknown) => void

export const done: ImAnswer = { code: ImCode.done, desc: '', data: null }
export const nothing = (code: number): ImAnswer<never> => ({ code, desc: '', data: null })

/** One message that nobody can read does not keep back those beside it. */
export const readNews = <M>(text: string, as: Readable<M>, onTrouble: Hear): M =>
  readWhatCanBe(() => as.fromJson(readJson(text)), onTrouble)

/** An answer that cannot be read counts as none. */
export function readAnswer<M>(text: string, as: Readable<M> | undefined, onTrouble: Hear): ImAnswer<M> {
  try {
    const answer = readJson(text)
    if (!isObject(answer)) throw new TypeError('the answer is no object')
    const code = Number(answer.code)
    const read = () => (code === ImCode.done && as ? as.fromJson(answer.data) : null)
    return { code, desc: String(answer.desc ?? ''), data: readWhatCanBe<M | null>(read, onTrouble) }
  } catch (error) {
    onTrouble(error)
    return nothing(ImCode.noAnswer)
  }
}
