/*
 * Turns the controller's products for the current payment method into a row of radio cards and
 * formats their prices. A tap reports the product to the controller, whose `selected` value then
 * decides which card is drawn as chosen. The panel uses the same price formatting for its buy
 * button.
 */
import { tr, trCount } from '../../core/translations'
import type { PaymentProduct } from '../../models/payment'
import { monthsOf, type VipBuyController } from './VipBuyController'

/** The price in whole units of its currency. */
export const amountText = ({ currencyMark }: PaymentProduct, amount: unknown) =>
  currencyMark + Math.trunc((Number(amount) || 0) / 100)

/** The memberships on offer, a row of cards. The chosen one is larger. */
export const VipProducts = ({ vip }: { vip: VipBuyController }) => (
  <div class="scroll-row flex h-127 shrink-0 gap-8 px-20" role="radiogroup" aria-label={tr('选择时长')}>
    {vip.products.map((product) => (
      <VipProduct
        key={product.id}
        product={product}
        isSelected={product.id === vip.selected.value?.id}
        onTap={() => vip.selectProduct(product)}
      />
    ))}
  </div>
)

/**
 * The parent sets `isSelected` by comparing ids, not objects, so a product that was loaded anew
 * still matches the selection.
 */
interface Props {
  product: PaymentProduct
  isSelected: boolean
  onTap: () => void
}

const VipProduct = ({ product, isSelected, onTap }: Props) => {
  // Amounts are in hundredths and lose their fraction: 7800 and 7850 both show 78 after the
  // currency mark. A missing `extra` is allowed: the card then shows 1 month and a monthly price
  // of 0.
  const { price, originPrice, priceDescription, extra } = product
  const months = monthsOf(product)
  return (
    <button
      type="button"
      role="radio"
      aria-checked={isSelected}
      class={`vip-product app-button ${isSelected ? 'is-selected' : ''}`}
      onClick={({ currentTarget }) => {
        // Selects first, then brings the tapped card to the middle of the row. `block: 'nearest'`
        // avoids vertical scrolling when the card is already fully in view.
        onTap()
        currentTarget.scrollIntoView({ behavior: 'smooth', inline: 'center', block: 'nearest' })
      }}
    >
      {priceDescription && <span class="vip-badge">{priceDescription}</span>}
      <span class={isSelected ? 'text-accent' : 'text-[#791901]'}>
        <span class="font-number text-32 font-semibold">{months}</span>
        <span class="ml-2 inline-block text-14">{trCount('个月', months)}</span>
      </span>
      <span class="text-accent">
        <span class="font-number text-14 font-semibold">{amountText(product, extra?.price_per_month)}</span>
        <span class="text-12">{tr('/月')}</span>
      </span>
      <span class="flex gap-4 font-number text-12 text-[#791901]">
        <span class={isSelected ? 'font-black' : ''}>{amountText(product, price)}</span>
        {originPrice > price && <s class="text-[#791901]/60">{amountText(product, originPrice)}</s>}
      </span>
    </button>
  )
}
