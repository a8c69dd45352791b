import { tr } from '../../core/translations'
import { CP_TYPE_ID } from '../../models/intimacy'
import { LetterStatus, type RelationLetter, type RelationResult } from '../../models/relationLetters'
import { withRelation } from '../intimacy/relationTypes'

/** What a button of a letter does. */
export type LetterAction = 'close' | 'agree' | 'refuse' | 'nook'

type Buttons = readonly (readonly [act: LetterAction, words: string])[]

/** The texts and buttons of a letter. */
export interface LetterContent {
  paper: 'cp' | 'normal' | 'bad'
  /** Small, above the title: who asks what of whom. */
  sentence: string
  title: string
  text: string
  buttons: Buttons
}

const paperOf = (typeId: number) => (typeId === CP_TYPE_ID ? 'cp' : 'normal')

/** Only the receiver can answer. */
const waitingFor = (isMine: boolean): Buttons =>
  isMine
    ? [['close', tr('等待对方回应...')]]
    : [
        ['refuse', tr('拒绝')],
        ['agree', tr('同意')],
      ]
const gotIt = (): Buttons => [['close', tr('我知道了')]]

/** A letter that asks for a relation called `name`. */
export function invitationContent(letter: RelationLetter, isMine: boolean, name: string): LetterContent {
  const { status } = letter
  const buttons: Record<number, Buttons> = {
    [LetterStatus.waiting]: waitingFor(isMine),
    [LetterStatus.agreed]: [['nook', tr('去亲密小窝')]],
    [LetterStatus.rejected]: [['close', tr('已拒绝')]],
    [LetterStatus.expired]: [['close', tr('已过期')]],
  }
  const isAgreed = status === LetterStatus.agreed
  return {
    paper: paperOf(letter.relationTypeId),
    sentence: isAgreed ? tr('恭喜') : tr('我希望能和你成为'),
    title: name,
    text: isAgreed ? withRelation(tr('恭喜你们成为%啦，快去你们的亲密小窝看看吧！'), name) : letter.content,
    buttons: buttons[status] ?? [],
  }
}

/** The answer to such a letter: it was refused, or has expired. */
export function refusalContent(result: RelationResult, isMine: boolean, nickname: string, name: string): LetterContent {
  const content = { paper: 'bad' as const, buttons: gotIt() }
  if (result.status === LetterStatus.expired) {
    return {
      ...content,
      sentence: withRelation(tr('%申请已过期'), name),
      title: tr('已过期'),
      text: isMine
        ? tr('很遗憾，邀请已过期，我没有对TA的邀请做出回应...')
        : tr('很遗憾，邀请已过期，对方没有对您的邀请做出回应...'),
    }
  }
  return {
    ...content,
    sentence: isMine
      ? withRelation(tr('你已拒绝了#的%申请'), name).replace('#', () => nickname)
      : withRelation(tr('TA已拒绝了你的%申请'), name),
    title: tr('很抱歉'),
    text: result.content || result.reason,
  }
}

const releaseTitles = (): Readonly<Record<number, string>> => ({
  [LetterStatus.waiting]: tr('解除关系'),
  [LetterStatus.agreed]: tr('已同意'),
  [LetterStatus.rejected]: tr('已拒绝'),
  [LetterStatus.expired]: tr('已过期'),
})

/** A letter that asks to end the relation called `name`. */
export const releaseContent = (letter: RelationLetter, isMine: boolean, name: string): LetterContent => ({
  paper: 'bad',
  sentence: withRelation(isMine ? tr('你想要解除%关系') : tr('TA想要解除%关系'), name),
  title: releaseTitles()[letter.status] ?? '',
  text: letter.content,
  buttons: letter.status === LetterStatus.waiting ? waitingFor(isMine) : gotIt(),
})
