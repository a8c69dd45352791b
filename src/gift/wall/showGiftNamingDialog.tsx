/*
 * Shows who has named a gift and offers to send as many as naming it takes. The caller owns `info`
 * and `send`: the dialog reads the signal, works out count and price from it, and closes once
 * `send` reports success. `countForName` is shared with the controller, so the price on the button
 * and the number sent follow the same rule.
 */
import type { Layer } from '../../core/layers'
import type { ReadonlySignal } from '../../core/reactive'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { tr, trCount } from '../../core/translations'
import type { GiftInfoModel, GiftNamerInfoModel, GiftNamerModel } from '../../models/gift'
import { AppButton } from '../../ui/AppButton'
import { showDialog } from '../../ui/layers/open'
import { Face } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'

/**
 * Returns what `showDialog` returns. The layer's name is what the gift wall test finds the open
 * dialog by.
 */
export const showGiftNamingDialog = (naming: Naming) =>
  showDialog('gift_wall_name_dialog', (dialog) => <GiftNamingDialog dialog={dialog} {...naming} />)

interface Naming {
  gift: GiftInfoModel
  /** Changes while the dialog is open, if others give more. */
  info: ReadonlySignal<GiftNamerInfoModel | null>
  /**
   * On one's own wall there is nothing to buy: the price and the hint are left out and the button
   * merely closes the dialog.
   */
  isOwnWall: boolean
  /** It was tapped among the gifts that the owner sent: those have no namer. */
  isOfSent: boolean
  /** True if it was sent. */
  send: () => Promise<boolean>
}

type Props = Naming & { dialog: Layer }

/**
 * The controller also uses this on the info fetched after sending, to choose between the toast for
 * a new naming and the one for a plain gift.
 */
export const isOwnName = (info: GiftNamerInfoModel | null) => info?.namer?.userId === find('UserStore').userId

/** How many one has to send to name the gift. */
export const countForName = (info: GiftNamerInfoModel | null) =>
  isOwnName(info) ? 1 : Math.max(1, info?.needCount ?? 1)

/** A gift of somebody's wall: who has named it, and how many one has to send to name it oneself. */
function GiftNamingDialog({ dialog, gift, info: { value: info }, isOwnWall, isOfSent, send }: Props) {
  // `info` here is the signal's value, read while rendering, so newer info changes namer, count
  // and price together.
  const namer = info?.namer ?? null
  const isNamer = isOwnName(info)
  // The current namer gets 1, as any further gift will do. Others get `needCount`, but at least 1
  // when it is missing or 0.
  const count = countForName(info)
  const price = gift.price * count
  // Cuts the translated text around the number so that the number can have its own font. With a
  // gift price of 20 and a count of 3, the text is split at "60" into what stands before and after
  // it. This needs the price to appear in the text as the same plain digits.
  const [before, after] = trCount('需 # 钻石', price).split(String(price))
  const act = async () => {
    trackEvent('gift_wall_gift_name_click')
    // If `send` gives false the dialog stays open, so the person can look at the current price and
    // tap again.
    if (isOwnWall || (await send())) dialog.close()
  }
  // The card is left out for gifts the owner sent. The hint also needs a wall of somebody else and
  // a viewer who is not the namer yet.
  return (
    <section class="flex w-256 flex-col items-center rounded-20 border border-white/15 bg-linear-to-b from-[#3a2c4a] to-sheet px-20 pt-40 pb-24 text-center">
      <AppImage source={gift.icon} width={120} height={120} />
      <h2 class="mt-16 text-16 font-semibold">{gift.name}</h2>
      {!isOfSent && <NamerCard namer={namer} />}
      {!isOfSent && !isOwnWall && !isNamer && <NamerLine sentCount={info?.sentCount ?? 0} needCount={count} />}
      <AppButton
        class="mt-20 min-h-40 min-w-176 flex-col rounded-20 bg-accent px-16 py-4 text-14 font-medium"
        onTap={act}
        takesOneTap
      >
        {isOwnWall ? tr('我知道了') : tr(isNamer ? '继续赠送' : '我要冠名')}
        {!isOwnWall && (
          <span class="text-10 text-white/80">
            {before}
            <span class="font-number">{price}</span>
            {after}
          </span>
        )}
      </AppButton>
    </section>
  )
}

/**
 * Without a namer an empty chair and a line saying so take the place of the face and name, in a
 * card of the same height.
 */
const NamerCard = ({ namer }: { namer: GiftNamerModel | null }) => (
  <div class="mt-16 flex h-56 w-full items-center justify-center gap-8 bg-linear-to-r from-white/0 via-white/8 to-white/0 text-start">
    {namer ? (
      <Face source={namer.avatar} size={32} borderWidth={1} borderColor="#ffffff80" />
    ) : (
      <span class="grid size-32 place-items-center rounded-full border border-white/30">
        <AppImage source="assets/icons/chair_white_16.png" width={16} height={16} />
      </span>
    )}
    <p class="min-w-0 text-14">
      {namer ? (
        <span dir="auto" class="block truncate">
          {namer.nickname}
        </span>
      ) : (
        tr('尚无人冠名')
      )}
      {namer && <span class="block text-12 text-white/60">{tr('当前冠名')}</span>}
    </p>
  </div>
)

/**
 * The part about gifts already sent is dropped below 1. With 2 sent and 3 needed, both numbers are
 * shown: 2 given so far, 3 more to go.
 */
const NamerLine = ({ sentCount, needCount }: { sentCount: number; needCount: number }) => (
  <p class="mt-12 text-12 leading-18 text-white/60">
    {sentCount < 1 ? (
      `${tr('再送')} `
    ) : (
      <>
        {tr('我送过')} <Count>{sentCount}</Count> {`${tr('个，再送')} `}
      </>
    )}
    <Count>{needCount}</Count> {tr('个就可以成为TA的新冠名啦')}
  </p>
)

const Count = ({ children }: { children: number }) => <b class="font-number text-[#ffdb94]">{children}</b>
