/*
 * Builds the two centred notices that tell how a letter about a relation was answered: one for a
 * letter that proposed a relation, one for a letter that asked to end it. Each item picks an
 * outcome by the status in the message and hands it to a shared card, which fills in the
 * relation's name and draws a button or a plain paragraph. Only the first of the two notices leads
 * anywhere when tapped.
 */
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { LetterStatus, type RelationResult } from '../../models/relationLetters'
import { withRelation } from '../../relation/intimacy/relationTypes'
import { showRelationApplyRejectDialog } from '../../relation/letters/openLetters'
import { AppButton } from '../../ui/AppButton'
import { parseHexColor } from '../../ui/parseHexColor'
import { AppImage } from '../../ui/picture/AppImage'
import type { MessagePageController } from '../page/MessagePageController'
import { customItem } from './MessageItemBuilder'

function openAnswer(result: RelationResult, page: MessagePageController) {
  // `openNook` is optional, so on a page without it this tap does nothing. Any status but `agreed`
  // goes on to the dialog, an expired letter as well as a rejected one.
  if (result.status === LetterStatus.agreed) return page.openNook?.(result.relationUnionId)
  return showRelationApplyRejectDialog(page.peerUser.peek(), result)
}

/** What the notice about an answered letter says. `%` stands for the relation's name, `action` for where a tap leads. */
interface Outcome {
  text: string
  action?: string
  isGood?: boolean
}

/**
 * A function and not a constant, so that `tr` runs when a card is drawn and not when the module
 * loads.
 */
const inviteOutcomes = (): Readonly<Record<number, Outcome>> => ({
  [LetterStatus.agreed]: { text: tr('我们成为%啦'), action: tr('去亲密小窝'), isGood: true },
  [LetterStatus.rejected]: { text: tr('申请%失败'), action: tr('查看留言') },
  [LetterStatus.expired]: { text: tr('申请%失败'), action: tr('已过期') },
})

/** For a letter that asked to end the relation. Both get the notice; `isMine`: whoever reads it gave the answer. */
const releaseOutcomes = (isMine: boolean): Readonly<Record<number, Outcome>> => ({
  [LetterStatus.agreed]: { text: tr('很抱歉，你们的%关系已解除') },
  [LetterStatus.rejected]: {
    text: isMine ? tr('你拒绝了对方的解除%关系申请') : tr('很抱歉，对方拒绝了你的解除%关系申请'),
  },
  [LetterStatus.expired]: { text: tr('解除%关系申请已过期') },
})

export const inviteResultItem = customItem('intimacy_relation_invite_result', {
  isAlone: true,
  Look: ({ data, page }) => (
    <RelationResultCard result={data} outcome={inviteOutcomes()[data.status]} onTap={() => openAnswer(data, page)} />
  ),
})

/**
 * A status that the table does not list gives undefined, and the card then draws nothing.
 */
export const releaseOutcome = ({ operatorUid, status }: RelationResult) =>
  releaseOutcomes(operatorUid === find('UserStore').userId)[status]

export const releaseResultItem = customItem('intimacy_relation_destroy_result', {
  isAlone: true,
  // No `onTap` is needed: none of these outcomes has an `action`, so the card draws a paragraph
  // and not a button.
  Look: ({ data }) => <RelationResultCard result={data} outcome={releaseOutcome(data)} />,
})

function RelationResultCard({
  result,
  outcome,
  onTap,
}: {
  result: RelationResult
  outcome: Outcome | undefined
  onTap?: () => unknown
}) {
  // The type may be missing from the configuration. The name then comes from the message itself,
  // and the card has no icon source.
  const type = find('IntimacyConfigService').findRelationType(result.relationTypeId)
  if (!outcome) return null
  // Good news takes the colour of the relation type, or white if that is missing or cannot be
  // parsed. Everything else is white at 60% (hex 99 is 153 of 255).
  const color = outcome.isGood ? (parseHexColor(type?.color ?? '') ?? '#fff') : '#ffffff99'
  const look = 'flex min-h-60 max-w-[80%] items-center gap-6 text-12 font-semibold'
  const content = (
    <>
      <AppImage source={type?.icon} width={24} height={24} />
      <span class="text-start" style={{ color }}>
        {withRelation(outcome.text, type?.name ?? result.relationName)}{' '}
        {outcome.action && (
          <span class="inline-flex items-center gap-2 text-white">
            {outcome.action}
            <AppImage source="assets/icons/nav_push.png" width={10} height={10} />
          </span>
        )}
      </span>
    </>
  )
  return (
    <div class="flex justify-center">
      {outcome.action ? (
        <AppButton class={look} onTap={onTap}>
          {content}
        </AppButton>
      ) : (
        <p class={look}>{content}</p>
      )}
    </div>
  )
}
