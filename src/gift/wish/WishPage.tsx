/*
 * Draws the sheet with a room's wishes and swaps its body between the list, the person's own
 * wishes and the help records. The `content` signal of the controller decides which body is drawn:
 * buttons call the controller's open methods, these write the signal, and the sheet renders again.
 * The lists too live in the controller, so the components here hold no state of their own. A tap
 * on somebody else's row leaves this sheet for that person's own one.
 */
import './wish.css'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import type { WishModel } from '../../models/wish'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { LoadableView } from '../../ui/LoadableView'
import { showSheet } from '../../ui/layers/open'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'
import { MyWishes } from './MyWishes'
import { showUserWishSheet } from './showUserWishSheet'
import type { WishController } from './WishController'
import { WishRecords } from './WishRecords'
import { WISH_STATUS, WishProgress } from './wishLooks'

/** Opens the sheet with the wishes of a room, the person's own, and who helped whom. */
export function showWishPage(wishes: WishController) {
  trackEvent('wish_task_page')
  // The inner div takes the content value as its `key`, so a switch of view mounts a new div. That
  // restarts the appearing animation; without the key it would run only at the first opening.
  return showSheet('wish_page', (sheet) => (
    <section class="wish-sheet scroll-area flex h-scaled-576 flex-col px-16 pt-12 pb-safe">
      <ImageButton
        class="size-40 shrink-0 self-end"
        source="assets/images/wish/btn_close.png"
        label={tr('关闭')}
        onTap={() => sheet.close()}
      />
      <div key={wishes.content.value} class="flex min-h-0 flex-1 animate-[appearing_300ms] flex-col">
        <WishPage wishes={wishes} close={() => sheet.close()} />
      </div>
    </section>
  ))
}

interface Props {
  wishes: WishController
  close: () => void
}

function WishPage({ wishes, close }: Props) {
  const { value: content } = wishes.content
  if (content === 'myWishType') return <MyWishes wishes={wishes} />
  if (content === 'recordType') return <WishRecords wishes={wishes} />
  // Until the own wishes are loaded the length is undefined, so the button offers to add one, as
  // it does with five of six. Both labels lead to the same view.
  const isWhole = wishes.myWish.value?.wishGifts.length === 6
  return (
    <>
      <AppButton class="h-64 w-full gap-8 rounded-16 bg-page text-16 font-semibold text-white" onTap={wishes.openMine}>
        <AppImage source={`assets/images/wish/${isWhole ? 'icon_my_wish' : 'icon_add'}.png`} width={18} height={18} />
        {isWhole ? tr('我的心愿') : tr('添加我的心愿')}
      </AppButton>
      <div class={`my-16 flex flex-1 flex-col gap-8 ${wishes.wishes.value?.length ? '' : 'justify-center'}`}>
        <LoadableView of={wishes.wishes} compact>
          {(all) => (
            <>
              {all.map((wish) => (
                <WishTask key={wish.user.userId} wish={wish} wishes={wishes} close={close} />
              ))}
              {all.length === 0 && <p class="text-center text-14 text-page/50">{tr('暂无心愿任务')}</p>}
            </>
          )}
        </LoadableView>
      </div>
      <AppButton class="h-40 self-center text-14 text-page/70 underline" onTap={wishes.openRecords}>
        {tr('心愿助力记录')}
      </AppButton>
    </>
  )
}

function WishTask({ wish, wishes, close }: Props & { wish: WishModel }) {
  // `wishGift` can be null: then `WishProgress` draws nothing and the picture is left out.
  const { user, wishTask, wishGift } = wish
  const open = () => {
    trackEvent('wish_task_click')
    // One's own row only changes the content of this sheet, so it must return before `close()`.
    if (user.userId === find('UserStore').userId) return wishes.openMine()
    close()
    void showUserWishSheet(wishes, user.userId)
  }
  return (
    <div class={`wish-card flex items-center px-12 ${wishTask.status === 'completed' ? 'is-done' : ''}`}>
      <UserAvatar user={user} size={48} scene="语音房头像点击" />
      <AppButton class="h-72 min-w-0 flex-1 gap-12 pl-12 text-start" onTap={open}>
        <span class="min-w-0 flex-1">
          <b dir="auto" class="block truncate text-14 font-semibold">
            {user.nickname}
          </b>
          <span class="text-12 text-page/50">
            {wishTask.status === 'underway' ? <WishProgress wish={wishGift} /> : tr(WISH_STATUS[wishTask.status])}
          </span>
        </span>
        {wishGift && <AppImage class="rounded-8" source={wishGift.gift.icon} width={56} height={56} />}
      </AppButton>
    </div>
  )
}
