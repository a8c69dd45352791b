/*
 * Opens the sheets behind the shop's cells. A product gets a choice of durations and a buy button,
 * a ring gets a sheet to look at, and other props get a button that puts them on or takes them
 * off. The sheets send no requests themselves: buying and wearing go through the controller, which
 * also shows the outcome.
 */
import { useState } from 'preact/hooks'
import { tr } from '../../core/translations'
import { DressupKind, type ShopProductModel, type ShopPropModel } from '../../models/shop'
import { AppButton } from '../../ui/AppButton'
import { Diamond } from '../../ui/Diamond'
import { BottomSheetFrame } from '../../ui/layers/BottomSheetFrame'
import { showSheet } from '../../ui/layers/open'
import { AppImage } from '../../ui/picture/AppImage'
import type { DressupController } from './DressupController'
import { durationText } from './ShopCells'

/** Something that the mall sells, to buy for a while. */
export const showProductSheet = (shop: DressupController, kind: number, product: ShopProductModel) =>
  showSheet('dressup_shop_sheet', ({ close }) => (
    <BottomSheetFrame background="var(--color-sheet)">
      <Head {...product} />
      <DurationPicker
        product={product}
        onBuy={async (skuId) => {
          // Closes after a purchase that went through. Otherwise the sheet stays, with the chosen
          // duration still selected.
          if (await shop.buy(kind, skuId)) close()
        }}
      />
    </BottomSheetFrame>
  ))

/** Something from the backpack, to put on or take off. */
export const showPropSheet = (shop: DressupController, kind: number, item: ShopPropModel) =>
  isRing(kind) ? showRelationPropSheet(item) : showWearSheet(shop, item)

interface Look {
  name: string
  icon: string
  description: string
}

/**
 * Takes just these three fields, so a product or a prop can be spread into it whole. An empty
 * description leaves out its paragraph.
 */
const Head = ({ name, icon, description }: Look) => (
  <>
    <div class="mt-12 grid h-172 place-items-center bg-white/4">
      <AppImage source={icon} width={100} height={100} fit="contain" />
    </div>
    <h2 class="mt-20 px-20 text-16 font-semibold">{name}</h2>
    {description && <p class="mt-4 px-20 text-14 text-white/80">{description}</p>}
  </>
)

/** Chooses for how long to buy it, with the button that says the price. */
function DurationPicker({
  product: { skus },
  onBuy,
}: {
  product: ShopProductModel
  /**
   * Gets the id of the chosen duration, not of the product, as that is what the purchase request
   * names.
   */
  onBuy: (skuId: number) => unknown
}) {
  // Starts with the first duration. If the product has none, this is undefined: the price then
  // reads 0 and the button gets null instead of a handler. The choice is compared by identity
  // below, so it has to be an object from this same `skus` array.
  const [chosen, choose] = useState(skus[0])
  return (
    <>
      <p class="mt-20 mb-12 px-20 text-12 text-white/80">{tr('选择购买时长')}</p>
      <div class="scroll-row flex gap-12 px-20" role="radiogroup" aria-label={tr('选择购买时长')}>
        {skus.map((sku) => (
          <button
            type="button"
            role="radio"
            aria-checked={sku === chosen}
            key={sku.id}
            class={`app-button h-36 shrink-0 rounded-18 border bg-white/5 px-26 text-14 ${sku === chosen ? 'border-accent text-accent' : 'border-white/12'}`}
            onClick={() => choose(sku)}
          >
            {durationText(sku.days)}
          </button>
        ))}
      </div>
      <div class="px-20 pt-32 pb-16">
        <AppButton
          class="h-48 w-full gap-6 rounded-16 bg-accent text-14 font-semibold"
          onTap={chosen ? () => onBuy(chosen.id) : null}
          takesOneTap
        >
          <Diamond size={16} source="assets/images/topup/diamond.png" />
          <span class="font-number text-15">{chosen?.price ?? 0}</span>
          {tr('购买')}
        </AppButton>
      </div>
    </>
  )
}

/**
 * Both kinds go to the sheet without a wear button; a further kind that cannot be worn would have
 * to be added here.
 */
const isRing = (kind: number) => kind === DressupKind.cpProp || kind === DressupKind.relationProp

/** Rings can only be looked at here: they are given away when asking somebody into a relation. */
const showRelationPropSheet = ({ prop, count }: ShopPropModel) =>
  showSheet('relation_prop_sheet', () => (
    <BottomSheetFrame background="var(--color-sheet)">
      <div class="relative">
        <Head {...prop} />
        <span class="absolute top-12 right-20 font-number text-14 font-semibold">×{count}</span>
      </div>
      <p class="mt-20 mb-12 px-20 text-12 text-white/80">{tr('有效期')}</p>
      <span class="mx-20 mb-16 inline-flex h-36 items-center rounded-18 border border-accent px-26 text-14 text-accent">
        {durationText(prop.days)}
      </span>
    </BottomSheetFrame>
  ))

/**
 * The label and the action both go by the `isUse` of the item that the sheet was opened with, so
 * the button does what it says. An item in use offers to be taken off, another one to be put on.
 */
const showWearSheet = (shop: DressupController, item: ShopPropModel) =>
  showSheet('dressup_wear_sheet', ({ close }) => {
    // Closes at once instead of waiting for the answer. The controller reports success or failure
    // in a toast, so nothing here needs the result.
    const change = () => {
      close()
      void shop.wearOrTakeOff(item, !item.isUse)
    }
    return (
      <BottomSheetFrame background="var(--color-sheet)">
        <AppButton class="h-64 w-full text-16 font-semibold" onTap={change}>
          {item.isUse ? tr('卸下') : tr('佩戴')}
        </AppButton>
        <AppButton class="h-64 w-full text-16 font-semibold text-white/60" onTap={() => close()}>
          {tr('取消')}
        </AppButton>
      </BottomSheetFrame>
    )
  })
