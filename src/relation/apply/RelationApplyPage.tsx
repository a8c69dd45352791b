/*
 * Draws the application page: the two people, the rings, the reason and the button that sends the
 * letter. The state is in one `RelationApplyController`, which the parts receive as `letter`; they
 * read its reactive values while they draw and call its methods on a tap. A tap on a ring thus
 * goes to the controller and comes back as that ring's highlight and as the colour of the send
 * button. The relation itself supplies the name in the title and the colour that marks a choice.
 */
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { find } from '../../core/services'
import { weightedTextLength } from '../../core/textLength'
import { tr } from '../../core/translations'
import type { ShopPropModel } from '../../models/shop'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { AppNavBar } from '../../ui/AppNavBar'
import { RandomTextButton } from '../../ui/input/RandomTextButton'
import { sayTooLong } from '../../ui/input/sayTooLong'
import { BareTextArea, TextCount } from '../../ui/input/TextArea'
import { LoadableView } from '../../ui/LoadableView'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'
import { StatusView } from '../../ui/StatusView'
import { showRelationExplainSheet } from '../explain/showExplainSheets'
import { relationColor, withRelation } from '../intimacy/relationTypes'
import type { RelationApplication } from './applyForRelation'
import { RelationApplyController } from './RelationApplyController'

/**
 * Measured with `weightedTextLength`, so it need not equal the number of characters.
 */
const MAX_LENGTH = 100

/**
 * The controller reads `targetUser` and `relationConfig` from the arguments while it is being
 * built, so the page has to be opened with both.
 */
export default screen(
  (page: Layer<RelationApplication | undefined>) => new RelationApplyController(page as Layer<RelationApplication>),
  (letter) => <RelationApplyPage letter={letter} />,
)

/**
 * The send button gets null instead of an action until the rings are known. Its colour depends on
 * the ring alone: with an empty reason it is still coloured, and a tap then brings the toast that
 * asks for one.
 */
function RelationApplyPage({ letter }: { letter: RelationApplyController }) {
  const color = relationColor(letter.relationConfig)
  // The text area and the counter share this object, so that both go by the same limit and the
  // same way of counting. `value` is the reactive itself, not the text in it.
  const counted = { value: letter.reason, maxLength: MAX_LENGTH, lengthOf: weightedTextLength }
  return (
    <div class="flex h-full flex-col bg-white bg-linear-to-br from-[#4a2a7a] to-[#b8437f] text-page">
      <AppNavBar
        title={withRelation(tr('建立 %关系'), letter.relationConfig.name)}
        actions={
          <ImageButton source="assets/icons/sayhi_help.png" label={tr('说明')} onTap={showRelationExplainSheet} />
        }
      />
      <div class="scroll-area min-h-0 flex-1">
        <Faces letter={letter} />
        <div class="flex min-h-[calc(100%-140px)] flex-col gap-16 rounded-t-20 bg-white px-20 pt-20 pb-16">
          <Rings letter={letter} color={color} />
          <div class="flex flex-col rounded-16 bg-[#f5f5f7] px-16 pt-12 pb-4">
            <BareTextArea
              {...counted}
              placeholder={tr('点击输入更多想对TA说的')}
              onTooLong={sayTooLong}
              class="h-72 text-14 leading-24 placeholder:text-muted"
            />
            <div class="flex items-center justify-between text-[#64646f] *:self-center!">
              <RandomTextButton onTap={letter.suggestReason} color="#64646f" />
              <TextCount {...counted} />
            </div>
          </div>
          <p class="text-center text-12 text-muted">{tr('对方1天内未回应或拒绝，道具将退回至背包')}</p>
        </div>
      </div>
      <footer class="bg-white px-20 pt-8 pb-safe">
        <AppButton class="h-48 w-full rounded-24 text-16 font-semibold" onTap={letter.send.value} takesOneTap>
          <span
            class="grid size-full place-items-center rounded-24"
            style={{ background: letter.selectedProp.value ? color : '#e5e5e5' }}
          >
            {tr('发送申请')}
          </span>
        </AppButton>
      </footer>
    </div>
  )
}

/**
 * The person comes first, the one who is asked second. The places are fixed, so the index can
 * serve as the key.
 */
function Faces({ letter }: { letter: RelationApplyController }) {
  const me = find('UserStore').mineInfo.value
  return (
    <div class="flex h-140 justify-center gap-24 pt-16 text-center text-14 text-white">
      {[me, letter.targetUser].map((user, at) => (
        <div key={at} class="flex w-120 flex-col items-center gap-8">
          <UserAvatar user={user} size={60} borderWidth={1} onTap={null} />
          <p dir="auto" class="line-clamp-2 w-full break-words">
            {user?.nickname}
          </p>
        </div>
      ))}
    </div>
  )
}

/** The rings to choose from: one goes with the letter. */
function Rings({ letter, color }: { letter: RelationApplyController; color: string }) {
  // The shop button in the header needs at least one ring: it is absent while the rings load, and
  // with an empty list `NoRings` offers the shop instead. Three rings fill one row. From the
  // fourth on the grid is limited in height and scrolls, since two rows take 132 + 8 + 132 = 272
  // and only 210 are allowed.
  return (
    <section>
      <header class="flex h-32 items-center justify-between">
        <h2 class="text-16 font-semibold">{tr('选择关系道具')}</h2>
        {!!letter.props.value?.length && (
          <AppButton class="h-32 gap-2 text-12 text-[#64646f]" onTap={letter.openShop}>
            {tr('道具商城')}
            <AppImage source="assets/icons/nav_push.png" width={12} height={12} color="#64646f" />
          </AppButton>
        )}
      </header>
      <div class="mt-8 grid min-h-132 items-center">
        <LoadableView of={letter.props} imageSize={72} compact>
          {(props) =>
            props.length === 0 ? (
              <NoRings letter={letter} />
            ) : (
              <div
                class={`grid grid-cols-3 gap-8 ${props.length > 3 ? 'scroll-area max-h-210' : ''}`}
                role="radiogroup"
                aria-label={tr('选择关系道具')}
              >
                {props.map((prop) => (
                  <Ring key={prop.prop.id} prop={prop} letter={letter} color={color} />
                ))}
              </div>
            )
          }
        </LoadableView>
      </div>
    </section>
  )
}

/**
 * Takes the place of the grid when the list is empty. Once the rings are loaded again and there is
 * one, the controller selects it and the grid comes back.
 */
const NoRings = ({ letter }: { letter: RelationApplyController }) => (
  <StatusView
    kind="empty"
    text={tr('暂时没有亲密关系道具，去商城选一个吧')}
    imageSize={72}
    compact
    action={
      <AppButton
        class="h-32 min-w-96 rounded-16 bg-accent px-12 text-14 font-medium text-white"
        onTap={letter.openShop}
      >
        {tr('道具商城')}
      </AppButton>
    }
  />
)

/**
 * One radio button of the group. Its look follows from `selectedProp` alone, so choosing another
 * ring unmarks this one without a further step. The border is there in both states, transparent
 * when not selected, so that the content does not shift.
 */
function Ring({ prop, letter, color }: { prop: ShopPropModel; letter: RelationApplyController; color: string }) {
  // Compares the objects, not their ids: the selection has to be an item of the list now shown,
  // which `onKnown` in the controller sees to after each load.
  const isSelected = letter.selectedProp.value === prop
  return (
    <button
      type="button"
      role="radio"
      aria-checked={isSelected}
      class={`flex h-132 min-w-0 flex-col items-center justify-center gap-8 rounded-14 border bg-[#f5f5f7] px-4 text-12 ${isSelected ? 'font-bold' : 'text-[#64646f]'}`}
      style={{
        borderColor: isSelected ? color : 'transparent',
        background: isSelected ? `color-mix(in srgb, ${color} 12%, #fff)` : undefined,
      }}
      onClick={() => letter.select(prop)}
    >
      <AppImage source={prop.prop.icon} width={80} height={80} />
      <span class="max-w-full truncate">{prop.prop.name}</span>
    </button>
  )
}
