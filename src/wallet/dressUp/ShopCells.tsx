/*
 * Draws the cells of the mall and the backpack and puts durations and expiry times into words.
 * Both cells share one frame with picture, badge and name, and differ in the line below: a price
 * for a product, a count or an expiry for a prop.
 */
import type { ComponentChildren } from 'preact'
import { formatEpochMillis } from '../../core/formatEpochMillis'
import { tr, trCount } from '../../core/translations'
import type { ShopProductModel, ShopPropModel } from '../../models/shop'
import { AppButton } from '../../ui/AppButton'
import { Diamond } from '../../ui/Diamond'
import { AppImage } from '../../ui/picture/AppImage'

interface CellProps {
  name: string
  icon: string
  /** Stands on the corner of the picture. */
  badge?: string | false
  children: ComponentChildren
  onTap: () => unknown
}

/**
 * A badge that is false, missing or empty draws nothing, so callers can pass a condition directly.
 */
const Cell = ({ name, icon, badge, children, onTap }: CellProps) => (
  <AppButton class="w-full flex-col justify-start self-start" onTap={onTap}>
    <span class="relative grid aspect-square w-full place-items-center rounded-16 bg-white/5">
      <AppImage class="size-[64%]" source={icon} fit="contain" />
      {badge && (
        <span class="absolute top-0 left-0 rounded-tl-[16px] rounded-br-[10px] bg-accent px-8 text-10 leading-18">
          {badge}
        </span>
      )}
    </span>
    <span class="mt-8 w-full truncate text-center text-13">{name}</span>
    <span class="mt-4 flex w-full items-center justify-center gap-4 text-center text-12 text-white/60">{children}</span>
  </AppButton>
)

/**
 * Shows the price of the first duration, the one that the sheet also starts with; without any it
 * shows 0.
 */
export const ProductCell = ({ product, onTap }: { product: ShopProductModel; onTap: () => unknown }) => (
  <Cell name={product.name} icon={product.icon} onTap={onTap}>
    <Diamond size={16} />
    <span class="font-number">{product.skus[0]?.price ?? 0}</span>
  </Cell>
)

/**
 * A count above 1 takes the place of the expiry: three pieces read ×3, a single one shows until
 * when it lasts.
 */
export const PropCell = ({ item, onTap }: { item: ShopPropModel; onTap: () => unknown }) => (
  <Cell name={item.prop.name} icon={item.prop.icon} badge={item.isUse && tr('佩戴中')} onTap={onTap}>
    {item.count > 1 ? `×${item.count}` : propExpiryText(item)}
  </Cell>
)

/** An expiry later than this means never. */
const LAST_END = 4733481599999

/**
 * Both 0 and times beyond LAST_END read as permanent, while LAST_END itself still gives a date.
 * The space at the end of the pattern separates the date from the word that follows.
 */
const propExpiryText = ({ expireTime }: ShopPropModel) =>
  expireTime < 1 || expireTime > LAST_END
    ? tr('永久')
    : tr('#过期').replace('#', formatEpochMillis(expireTime, 'yyyy/MM/dd '))

/**
 * 7 gives seven days; 0 or less means permanent.
 */
export const durationText = (days: number) => (days < 1 ? tr('永久') : trCount('#天', days))
