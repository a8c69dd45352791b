/*
 * Builds the profile tab with guardians on top and the gift wall below, around one
 * `GiftWallController` made for the page's owner. The controller starts loading when it is made;
 * its `wall` value then feeds the header and both grids, while `sides` and `isLitShown` decide
 * which gifts are seen. Tapping a gift hands it to `openNaming`. The received page has to stay
 * first and the sent page second, because the controller takes tab index 1 to mean sent.
 */
import type { ProfileSectionInput } from '../../account/profileSections'
import { screen } from '../../core/Slot'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import type { GiftWallSide } from '../../models/gift'
import { GuardEntranceCard } from '../../relation/guard/GuardEntranceCard'
import { AppButton } from '../../ui/AppButton'
import { LoadableView } from '../../ui/LoadableView'
import { AppImage } from '../../ui/picture/AppImage'
import { failureKind, StatusView } from '../../ui/StatusView'
import { TabPageView } from '../../ui/tabs/TabPageView'
import { WaveTabBar } from '../../ui/tabs/WaveTabBar'
import { GiftWallCell } from './GiftWallCell'
import { GiftWallController } from './GiftWallController'

/** Height of the page's tab bar, which stays in view when the header has scrolled away. */
const PINNED_HEIGHT = 48

/** The tab of a person's page with their guardians and their gift wall. */
export default screen(
  (owner: ProfileSectionInput) => new GiftWallController(owner),
  (wall) => (
    <div class="pt-12 pb-24">
      <Guardians wall={wall} />
      <GiftWallHeader wall={wall} />
      <GiftWallTabBar wall={wall} />
      <TabPageView tabs={wall.sides} pinnedHeight={PINNED_HEIGHT}>
        <GiftWallGrid wall={wall} side="received" />
        <GiftWallGrid wall={wall} side="sent" />
      </TabPageView>
    </div>
  ),
)

/**
 * Has its own loadable, so guardians that fail or are slow do not hold back the wall.
 */
const Guardians = ({ wall }: { wall: GiftWallController }) => (
  // Keeps the space until they have loaded, so that nothing below moves.
  <div class={wall.guardians.value ? '' : 'grid h-122 items-center'}>
    <LoadableView of={wall.guardians} imageSize={40} compact>
      {(guardians) => <GuardEntranceCard owner={wall.owner} guardians={guardians} />}
    </LoadableView>
  </div>
)

const GiftWallHeader = ({ wall }: { wall: GiftWallController }) => {
  // Without data, before the first answer or after a failed first load, the title stands alone and
  // no misleading 0/0 is shown.
  const model = wall.wall.value?.data
  return (
    <p class="mx-20 flex h-32 items-center gap-6 rounded-16 bg-white/5 px-10 text-12 text-white/60">
      <AppImage source="assets/images/personal/icon_gift.png" width={22} height={22} />
      {tr('全部收藏')}
      {model && (
        <span class="font-number">
          <b class="font-bold text-[#ffdb94]">{model.collectedCount}</b>/{model.allGifts.length}
        </span>
      )}
    </p>
  )
}

/**
 * The labels follow the order of the pages in `TabPageView`, since both work on the same `sides`.
 */
const GiftWallTabBar = ({ wall }: { wall: GiftWallController }) => (
  <div class="flex h-48 items-center justify-between gap-16 pr-20 pl-12">
    <WaveTabBar tabs={wall.sides} labels={[tr('收到'), tr('送出')]} size={14} />
    <div class="flex rounded-12 bg-white/5 text-12">
      {[true, false].map((isLit) => (
        <AppButton
          key={String(isLit)}
          class={`h-24 rounded-12 px-10 ${wall.isLitShown.value === isLit ? 'bg-[#ffdb94] text-page' : 'text-white/60'}`}
          isChosen={wall.isLitShown.value === isLit}
          onTap={() => {
            // One value serves both grids, so the lit or unlit choice stays when the person
            // changes between received and sent.
            wall.isLitShown.value = isLit
          }}
        >
          {tr(isLit ? '已点亮' : '未点亮')}
        </AppButton>
      ))}
    </div>
  </div>
)

interface GridProps {
  wall: GiftWallController
  side: GiftWallSide
}

/**
 * Goes through the states in order: not answered yet, answered without data, nothing to list, and
 * the cells. The later steps rely on the earlier returns for `answer.data` being there.
 */
const GiftWallGrid = ({ wall, side }: GridProps) => {
  const answer = wall.wall.value
  const isLit = wall.isLitShown.value
  if (!answer) return <Status kind="loading" />
  // Reached while no load has brought data. A reload that fails later leaves the old answer in
  // place, so the grid stays instead of turning into this message.
  if (!answer.data) return <Status kind={failureKind(answer)} text={answer.errorMessage} onTap={wall.load} />
  const gifts = answer.data.giftsOn(side, isLit)
  // No unlit gifts means that everything on this side is lit, which needs no message. No lit gifts
  // gets an explanation, and perhaps a button to help.
  if (gifts.length === 0) return isLit ? <Empty wall={wall} side={side} /> : null
  return (
    <div class="grid grid-cols-3 gap-12 px-20">
      {gifts.map((gift) => (
        <GiftWallCell
          key={gift.id}
          gift={gift}
          count={answer.data!.countFor(gift.id, side)}
          hasNamer={side === 'received' && isLit}
          onTap={() => wall.openNaming(gift)}
        />
      ))}
    </div>
  )
}

/** Small enough that the button to try again is not covered by the page's bar. */
const Status = (props: Parameters<typeof StatusView>[0]) => (
  <div class="pt-8 pb-40">
    <StatusView compact imageSize={96} {...props} />
  </div>
)

/**
 * The button to help appears on the received side, and there only if the page supplied
 * `openGiftPanel`. The sent side has nothing a visitor could light by giving to this person.
 */
const Empty = ({ wall, side }: GridProps) => {
  const { openGiftPanel, userId } = wall.owner
  if (side === 'sent') return <Status kind="empty" text={tr('还没送出过礼物')} />
  if (!openGiftPanel) return <Status kind="empty" text={tr('还没收到过礼物')} />
  // Reads the cached user without asking the server. A user who is not cached gets the same
  // wording as any gender other than 1.
  const isMale = find('UserStore').cachedUserInfo(userId)?.gender === 1
  const help = (
    <AppButton
      class="h-32 min-w-96 rounded-16 bg-accent px-12 text-14 font-bold text-white"
      onTap={() => openGiftPanel('守护')}
    >
      {isMale ? tr('帮他点亮') : tr('帮她点亮')}
    </AppButton>
  )
  // Two whole sentences instead of one with the pronoun put in, so that each can be translated by
  // itself.
  const text = isMale ? tr('还没收到过礼物，快来帮他点亮吧～') : tr('还没收到过礼物，快来帮她点亮吧～')
  return <Status kind="empty" text={text} action={help} />
}
