/*
 * Opens the dialogs for relation letters: an invitation, its refusal, and a request to end a
 * relation. Each opening pairs the texts and buttons from letterContent with what those buttons
 * do. Invitations and releases are built by functions that call themselves again in `changed`, so
 * a letter whose status has moved on becomes a fresh opening. Answers go out through lettersApi,
 * and the letter closes only after one has gone through; refusing an invitation asks for a reason
 * first.
 */
import type { Layer } from '../../core/layers'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { type AppText, tr } from '../../core/translations'
import { LetterStatus, type RelationLetter, type RelationResult } from '../../models/relationLetters'
import type { UserInfoModel } from '../../models/user'
import type { ApiResponse } from '../../net/ApiResponse'
import { closeWhenDone } from '../../net/closeWhenDone'
import { openDialog } from '../../ui/layers/open'
import { runAction } from '../../ui/runAction'
import { showToast } from '../../ui/toast'
import { translatedRelationName, withRelation } from '../intimacy/relationTypes'
import {
  invitationContent,
  type LetterAction,
  type LetterContent,
  refusalContent,
  releaseContent,
} from './letterContent'
import { acceptRelationInvite, acceptRelationRelease, rejectRelationInvite, rejectRelationRelease } from './lettersApi'
import { showReasonSheet } from './showReasonSheet'

/** What the dialog of a letter is opened with. */
export interface LetterOpening {
  content: LetterContent
  /** The other of the two. */
  user: UserInfoModel | null
  propId?: number
  /** The relation that the two have now: both are shown, with its icon between them. */
  joinedAs?: number
  /** Only for a letter that waits for an answer. */
  recordId?: number
  /** What it shows once it has its answer, or has run out. Null: the person has answered it themselves. */
  changed?: (letter: RelationLetter) => LetterOpening | null
  /** Stands under the letter. */
  note?: string
  /** What its buttons do. Without an action they close the letter. */
  actions?: Partial<Record<LetterAction, (dialog: Layer) => unknown>>
}

const letterView = () => import('./RelationLetterView')

// A tap beside the letter must not close it: it may wait for an answer.
const openLetter = (name: string, opening: LetterOpening) =>
  openDialog(name, letterView, opening, { isDismissible: false })

const isMe = (userId: number) => userId === find('UserStore').userId

/**
 * Tells who settled a letter from its sender alone. If user 7 sent it and user 9 is signed in, an
 * agreed or rejected letter gives true, and an expired one gives false because nobody answered. A
 * letter that still waits would give true as well, so this is only meant for one that has changed.
 */
const isAnsweredByMe = ({ senderUid, status }: RelationLetter) => !isMe(senderUid) && status !== LetterStatus.expired

/** Sends an answer, and closes the letter once it has arrived. */
async function answer(dialog: Layer, toast: AppText, request: () => Promise<ApiResponse<unknown>>) {
  // A failed request leaves the letter open, so that its buttons can be tapped again.
  if (!(await runAction(dialog, request, '操作失败'))) return
  showToast(tr(toast))
  dialog.close()
}

type OpenNook = (unionId: string) => unknown

export const showRelationApplyHandleDialog = (user: UserInfoModel | null, letter: RelationLetter, openNook: OpenNook) =>
  openLetter('relation_apply_handle_dialog', invitation(user, letter, openNook))

/**
 * The status is read once, while the opening is built. A change of status therefore needs a new
 * opening, not a change to this one.
 */
function invitation(user: UserInfoModel | null, letter: RelationLetter, openNook: OpenNook): LetterOpening {
  const { recordId, relationName, relationTypeId } = letter
  const isWaiting = letter.status === LetterStatus.waiting
  const isMine = isMe(letter.senderUid)
  const track = (content: string) =>
    trackEvent('relation_application_reply_click', { relation_content: relationName, click_content: content })
  return {
    content: invitationContent(letter, isMine, translatedRelationName(relationTypeId, relationName)),
    user,
    propId: letter.propId,
    joinedAs: letter.status === LetterStatus.agreed ? relationTypeId : undefined,
    note: isWaiting && isMine ? tr('对方1天内未回应或拒绝，戒指将退回至背包') : undefined,
    recordId: isWaiting ? recordId : undefined,
    // After the person's own answer, `answer` or `refuse` closes the dialog, so there is nothing
    // to show. The sender's dialog is rebuilt instead: when waiting turns to agreed, the note and
    // the record id drop out, and `joinedAs` and the nook button come in.
    changed: (now) => (isAnsweredByMe(now) ? null : invitation(user, now, openNook)),
    actions: {
      nook: () => openNook(letter.relationUnionId),
      agree(dialog) {
        track('同意')
        return answer(dialog, '已同意', () => acceptRelationInvite(recordId))
      },
      refuse(dialog) {
        // The tap is tracked before the reason sheet opens, so a refusal that is given up there
        // has been counted too.
        track('拒绝')
        return refuse(dialog, letter)
      },
    },
  }
}

/** A refusal needs a reason. */
async function refuse(dialog: Layer, { recordId, relationName, relationTypeId }: RelationLetter) {
  // The translated name takes the place of the %: for "CP" the line reads 很遗憾你拒绝了TA的CP邀请，.
  const regret = withRelation(tr('很遗憾你拒绝了TA的%邀请，'), translatedRelationName(relationTypeId, relationName))
  const reason = await showReasonSheet({
    title: `${regret}\n${tr('给TA写一下拒绝的原因吧')}`,
    hint: tr('很抱歉，我想对你说...'),
    missing: tr('请填写拒绝理由'),
    // The refusal is sent while the sheet is still up. A null from `runAction` makes this false,
    // which does not count as sent.
    async send(text, sheet) {
      const request = () => closeWhenDone(sheet, rejectRelationInvite(recordId, text))
      return (await runAction(null, request, '操作失败')) !== null
    },
  })
  // Without a reason the letter stays open and unanswered, and the person can still agree.
  if (!reason) return
  showToast(tr('已拒绝'))
  dialog.close()
}

/**
 * `operatorUid` decides whose side the texts take: the one who refused or let it run out, or the
 * one who had asked. No record id, `changed` or actions are passed, because a refusal is final and
 * its one button just closes it.
 */
export const showRelationApplyRejectDialog = (user: UserInfoModel | null, result: RelationResult) =>
  openLetter('relation_apply_reject_dialog', {
    content: refusalContent(
      result,
      isMe(result.operatorUid),
      user?.nickname ?? '',
      translatedRelationName(result.relationTypeId, result.relationName),
    ),
    user,
    propId: result.propId,
  })

export const showRelationReleaseLetterDialog = (user: UserInfoModel | null, letter: RelationLetter) =>
  openLetter('relation_release_letter_dialog', release(user, letter))

/**
 * Works like `invitation`, but a refusal here goes straight through `answer`, without a reason
 * sheet.
 */
function release(user: UserInfoModel | null, letter: RelationLetter): LetterOpening {
  const { recordId, relationName, relationTypeId } = letter
  const track = (content: string) =>
    trackEvent('dissolve_relation_text_send', { click_content: content, relation_content: relationName })
  return {
    content: releaseContent(letter, isMe(letter.senderUid), translatedRelationName(relationTypeId, relationName)),
    user,
    recordId: letter.status === LetterStatus.waiting ? recordId : undefined,
    changed: (now) => (isAnsweredByMe(now) ? null : release(user, now)),
    actions: {
      agree(dialog) {
        track('同意')
        return answer(dialog, '已同意', () => acceptRelationRelease(recordId))
      },
      refuse(dialog) {
        track('拒绝')
        return answer(dialog, '已拒绝', () => rejectRelationRelease(recordId))
      },
    },
  }
}
