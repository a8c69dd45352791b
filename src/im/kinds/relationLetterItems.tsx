/*
 * Draws the letters by which two people ask to begin or to end a relation. Both cards only choose
 * a background and the dialog that a tap opens; the shared `Letter` draws the picture and the
 * status. Letters of type `CP_TYPE_ID` have colours of their own, and their invitation has its own
 * background.
 */
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { CP_TYPE_ID } from '../../models/intimacy'
import { LetterStatus, type RelationLetter } from '../../models/relationLetters'
import { translatedRelationName } from '../../relation/intimacy/relationTypes'
import { showRelationApplyHandleDialog, showRelationReleaseLetterDialog } from '../../relation/letters/openLetters'
import { AppButton } from '../../ui/AppButton'
import { parseHexColor } from '../../ui/parseHexColor'
import { AppImage } from '../../ui/picture/AppImage'
import { StrokedText } from '../../ui/StrokedText'
import { customItem, type MessageProps } from './MessageItemBuilder'

/** A letter that asks for a relation, with the ring that goes with it. */
export const applyLetterItem = customItem('intimacy_relation_invite', { Look: RelationApplyLetterCard })

function RelationApplyLetterCard({ data: letter, page }: MessageProps<RelationLetter>) {
  // The peer is read at the moment of the tap, so the dialog gets the user known by then.
  // `openNook` is optional: on a page without it, the callback does nothing.
  const open = () => showRelationApplyHandleDialog(page.peerUser.peek(), letter, (unionId) => page.openNook?.(unionId))
  return (
    <Letter
      letter={letter}
      background={letter.relationTypeId === CP_TYPE_ID ? 'apply_bg_cp' : 'apply_bg_normal'}
      onTap={open}
    >
      <span class="absolute top-23 left-1/2 -translate-x-1/2">
        <AppImage source={find('DressUp').findIntimateRelationProp(letter.propId)?.icon} width={53} height={53} />
      </span>
      {letter.relationTypeId !== CP_TYPE_ID && <RelationName {...letter} />}
    </Letter>
  )
}

/** A letter that asks to end the relation. */
export const releaseLetterItem = customItem('intimacy_relation_destroy', { Look: RelationReleaseLetterCard })

/**
 * Unlike the invitation, it passes no children, so it shows neither ring nor relation name.
 */
function RelationReleaseLetterCard({ data: letter, page }: MessageProps<RelationLetter>) {
  const open = () => showRelationReleaseLetterDialog(page.peerUser.peek(), letter)
  return <Letter letter={letter} background="release_bg_cp" isRelease onTap={open} />
}

/**
 * The outline takes the colour configured for the relation type. If the type is not found or its
 * colour can't be parsed, the outline is transparent and the white text remains.
 */
const RelationName = ({ relationName, relationTypeId }: RelationLetter) => (
  <span class="absolute top-12 left-70">
    <StrokedText
      class="text-12 font-bold"
      text={translatedRelationName(relationTypeId, relationName)}
      color="#fff"
      strokeColor={
        parseHexColor(find('IntimacyConfigService').findRelationType(relationTypeId)?.color ?? '') ?? 'transparent'
      }
    />
  </span>
)

interface LetterProps {
  letter: RelationLetter
  /**
   * The middle of a file name: "apply_bg_cp" becomes
   * "assets/images/relationship/chat_apply_bg_cp.png". A new value needs a picture of that name.
   */
  background: string
  /**
   * Changes only the colour of the status text, and only on letters of type `CP_TYPE_ID`.
   */
  isRelease?: boolean
  onTap: () => unknown
  /**
   * Drawn above the background and below the status. They place themselves with absolute positions
   * measured for the 200 by 98 picture.
   */
  children?: preact.ComponentChildren
}

function Letter({ letter: { status, relationTypeId }, background, isRelease, onTap, children }: LetterProps) {
  // Rejected and expired letters are faded but can still be tapped. An agreed one keeps its full
  // strength.
  const isOver = status === LetterStatus.rejected || status === LetterStatus.expired
  const isCp = relationTypeId === CP_TYPE_ID
  return (
    <AppButton class={`h-98 w-200 ${isOver ? 'opacity-60' : ''}`} onTap={onTap}>
      <AppImage source={`assets/images/relationship/chat_${background}.png`} width={200} height={98} />
      {children}
      <span
        class={`absolute bottom-4 left-1/2 h-18 -translate-x-1/2 rounded-9 px-8 text-11 leading-18 whitespace-nowrap ${isCp ? 'bg-white' : 'bg-white/10'}`}
        style={{ color: isCp ? (isRelease ? '#4e4e4e' : '#ff7300') : '#fff' }}
      >
        {statusText(status)}
      </span>
    </AppButton>
  )
}

/**
 * Any status other than these three reads as still waiting for an answer, including one this code
 * does not know.
 */
function statusText(status: number) {
  if (status === LetterStatus.agreed) return tr('已同意')
  if (status === LetterStatus.rejected) return tr('已拒绝')
  return status === LetterStatus.expired ? tr('已过期') : tr('等待回应')
}
