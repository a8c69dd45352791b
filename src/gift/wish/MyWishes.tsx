/*
 * Lays out the person's own wishes in a fixed grid, with a button to add one wherever a place is
 * free. `myWish` supplies the list; adding goes through the create sheet and deleting through a
 * confirmation, both ending at the same `WishController`.
 */
import { tr } from '../../core/translations'
import type { WishGiftModel } from '../../models/wish'
import { AppButton } from '../../ui/AppButton'
import { LoadableView } from '../../ui/LoadableView'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import { AppImage } from '../../ui/picture/AppImage'
import { showWishCreateSheet } from './showWishCreateSheet'
import type { WishController } from './WishController'
import { BackHeader, WishGiftLook, WishProgress } from './wishLooks'

/**
 * Place numbers as found in a wish's `sort`. They start at 1, so they are not indexes into the
 * list.
 */
const PLACES = [1, 2, 3, 4, 5, 6]

/** The person's own wishes: six places to fill. */
export const MyWishes = ({ wishes }: { wishes: WishController }) => (
  <>
    <BackHeader title={tr('我的心愿任务')} onBack={wishes.openMain} />
    <LoadableView of={wishes.myWish}>
      {({ wishGifts }) => (
        <div class="grid grid-cols-3 gap-12 pb-16">
          {PLACES.map((sort) => {
            // Matched by place and not by list order: with wishes at 1 and 3, place 2 stays an add
            // button between them. Tapping it passes 2 on to the create sheet.
            const wish = wishGifts.find((one) => one.sort === sort)
            return wish ? (
              <MyWish key={sort} wish={wish} wishes={wishes} />
            ) : (
              <AppButton
                key={sort}
                class="wish-card min-h-176 flex-col gap-8 text-12 text-page/60"
                onTap={() => showWishCreateSheet(wishes, sort)}
              >
                <AppImage source="assets/images/wish/icon_add.png" width={18} height={18} color="#10101a99" />
                {tr('添加心愿')}
              </AppButton>
            )
          })}
        </div>
      )}
    </LoadableView>
  </>
)

function MyWish({ wish, wishes }: { wish: WishGiftModel; wishes: WishController }) {
  // Deleting loses the progress made, so the button asks first and nothing is deleted until the
  // person confirms.
  const ask = () =>
    showConfirmDialog('delete_wish_alert', {
      message: tr('确定要删除该心愿吗？删除后进度重置,心愿失效'),
      confirmText: tr('删除'),
      confirmColor: 'var(--color-danger)',
      // The gift is enough to tell which wish is meant, because the same gift cannot be wished for
      // twice.
      onConfirm: () => void wishes.deleteWish(wish.gift),
    })
  return (
    <div class="wish-card flex min-h-176 flex-col items-center gap-4 p-8">
      <WishGiftLook gift={wish.gift} />
      <AppButton class="mt-auto h-32 w-full rounded-12 bg-page/10 text-12" onTap={ask}>
        {tr('删除')}
      </AppButton>
      <WishProgress wish={wish} />
    </div>
  )
}
