import { CP_TYPE_ID } from '../../models/intimacy'
import { LetterStatus, type RelationLetter, type RelationResult } from '../../models/letters'

/** What a button of a letter does. */
export type LetterAct = 'close' | 'agree' | 'refuse' | 'nook'

/** What a letter says, before anything is drawn. */
export interface LetterLook {
  paper: 'cp' | 'normal' | 'bad'
  /** Who wants what of whom, and how that stands, in large letters. */
  sentence: string
  title: string
  text: string
  buttons: readonly (readonly [act: LetterAct, words: string])[]
}

const paperOf = (typeId: number) => (typeId === CP_TYPE_ID ? 'cp' : 'normal')
const ANSWERS = [
  ['refuse', '拒绝'],
  ['agree', '同意'],
] as const
const UNANSWERED = [['close', '等待对方回应...']] as const
const READ = [['close', '我知道了']] as const

/** Somebody asks another to be more than a friend. */
export function invitationLook(letter: RelationLetter, isMine: boolean): LetterLook {
  const { relationName: name, status } = letter
  const buttons: Record<number, LetterLook['buttons']> = {
    [LetterStatus.waiting]: isMine ? UNANSWERED : ANSWERS,
    [LetterStatus.agreed]: [['nook', '去亲密小窝']],
    [LetterStatus.rejected]: [['close', '已拒绝']],
    [LetterStatus.expired]: [['close', '已过期']],
  }
  const isAgreed = status === LetterStatus.agreed
  return {
    paper: paperOf(letter.relationTypeId),
    sentence: isAgreed ? '恭喜' : '我希望能和你成为',
    title: name,
    text: isAgreed ? `恭喜你们成为${name}啦，快去你们的亲密小窝看看吧！` : letter.content,
    buttons: buttons[status] ?? [],
  }
}

/** Nothing came of it: one of the two said no, or nothing. */
export function refusalLook(result: RelationResult, isMine: boolean, nickname: string): LetterLook {
  const { relationName: name } = result
  const who = isMine ? '我没有对TA的邀请' : '对方没有对您的邀请'
  return result.status === LetterStatus.expired
    ? {
        paper: 'bad',
        sentence: `${name}申请已过期`,
        title: '已过期',
        text: `很遗憾，邀请已过期，${who}做出回应...`,
        buttons: READ,
      }
    : {
        paper: 'bad',
        sentence: isMine ? `你已拒绝了${nickname}的${name}申请` : `TA已拒绝了你的${name}申请`,
        title: '很抱歉',
        text: result.content || result.reason,
        buttons: READ,
      }
}

const RELEASE_TITLES: Readonly<Record<number, string>> = {
  [LetterStatus.waiting]: '解除关系',
  [LetterStatus.agreed]: '已同意',
  [LetterStatus.rejected]: '已拒绝',
  [LetterStatus.expired]: '已过期',
}

/** One of two who are bound asks to part. */
export const releaseLook = (letter: RelationLetter, isMine: boolean, typeName: string): LetterLook => ({
  paper: 'bad',
  sentence: `${isMine ? '你' : 'TA'}想要解除${typeName}关系`,
  title: RELEASE_TITLES[letter.status] ?? '',
  text: letter.content,
  buttons: letter.status !== LetterStatus.waiting ? READ : isMine ? UNANSWERED : ANSWERS,
})
