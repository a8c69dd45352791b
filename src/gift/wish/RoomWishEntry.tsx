/*
 * Shows one wish of the room at a time, moved on by a carousel, and opens the full wish page when
 * tapped. The carousel takes its items from the controller's list and counts its position in `at`;
 * the rendering turns that count into the wish shown and the one before it. Loading, no wishes and
 * finished wishes each have their own look in the same fixed height.
 */
import './wish.css'
import { useEffect, useState } from 'preact/hooks'
import { computed } from '../../core/reactive'
import { tr } from '../../core/translations'
import type { WishModel } from '../../models/wish'
import { AppButton } from '../../ui/AppButton'
import { Carousel } from '../../ui/carousel/Carousel'
import { Face } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'
import type { WishController } from './WishController'
import { showWishPage } from './WishPage'

const REST_MS = 3000

/** Shows the room's wishes in turn on its page. A tap opens them all. */
export function RoomWishEntry({ wishes }: { wishes: WishController }) {
  // Kept in state so that rendering again does not start another carousel. The computed list turns
  // null into an empty one, as the carousel needs an array.
  const [carousel] = useState(
    () =>
      new Carousel(
        computed(() => wishes.wishes.value ?? []),
        { restMs: REST_MS },
      ),
  )
  // Disposes of the carousel when the entry leaves the page.
  useEffect(() => () => carousel.dispose(), [carousel])
  const { value: all } = carousel.items
  // Asked of the controller, because in the carousel's items a list not loaded yet and an empty
  // one look the same.
  const isKnown = wishes.wishes.value !== null
  // Wrapped with the remainder below: with 3 wishes and `at` 4, the old entry is index 0 and the
  // new one index 1. With no wishes the remainder is NaN, which finds no wish and leads to the
  // empty look.
  const { value: at } = carousel.at
  const open = () => {
    // Asks for the list again while the page opens, without making the page wait for it.
    void wishes.wishes.load()
    void showWishPage(wishes)
  }
  // The changing `key` makes a new element at each turn, so the turn's animation can start afresh.
  // At 0 there is no previous entry, hence neither the class nor a second entry.
  return (
    <AppButton class="h-40 overflow-hidden rounded-20 bg-black/20" onTap={open}>
      <span key={at} class={at > 0 ? 'wish-turn' : ''}>
        {at > 0 && <Entry wish={all[(at - 1) % all.length]} isKnown={isKnown} />}
        <Entry wish={all[at % all.length]} isKnown={isKnown} />
      </span>
    </AppButton>
  )
}

/**
 * Until the list is known a blank of the same line height stands in for the progress, so the entry
 * does not claim that there are no wishes.
 */
const Entry = ({ wish, isKnown }: { wish?: WishModel; isKnown: boolean }) => (
  <span class="flex h-40 items-center justify-between gap-8 pr-4 pl-12 text-start">
    <span>
      <b class="flex items-center gap-2 text-12 leading-16 font-semibold">
        <AppImage source="assets/images/wish/icon_my_wish.png" width={12} height={12} />
        {tr('心愿任务')}
      </b>
      {isKnown ? <EntryProgress wish={wish} /> : <span class="text-12 leading-16">&nbsp;</span>}
    </span>
    {wish ? (
      <Face source={wish.user.avatar} size={32} />
    ) : (
      <span class="grid size-32 place-items-center rounded-full bg-black/30">
        <AppImage source="assets/icons/gift_gray.png" width={20} height={20} />
      </span>
    )}
  </span>
)

function EntryProgress({ wish }: { wish: WishModel | undefined }) {
  const gift = wish?.wishGift
  if (!wish) return <span class="text-12 leading-16 text-white/60">{tr('暂无心愿')}</span>
  // A wish without a current gift counts as done, as does one whose gift is fulfilled or whose
  // task is completed. The order matters: the check for no wish comes first, so `wish` is set
  // here.
  if (!gift || gift.isFulfilled || wish.wishTask.status === 'completed') {
    return <span class="text-12 leading-16 text-white/60">{tr('已完成')}</span>
  }
  return (
    <span class="flex items-center gap-2 font-number text-12 leading-16">
      <AppImage source={gift.gift.icon || 'assets/icons/gift_gray.png'} width={14} height={14} />
      <span class="text-[#ffe27a]">{gift.currentCnt}</span>/{gift.targetCnt}
    </span>
  )
}
