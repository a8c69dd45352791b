/*
 * Draws the parts that the top-up page and the sheet share. `TopupChoice` shows the packages of
 * the current method above the list of methods, and `TopupBar` starts the purchase. None of them
 * keeps state: taps go to the `TopupController` they are given, and its reactive fields decide
 * what is drawn as selected, busy or disabled.
 */
import { navigateTo } from '../../core/navigation'
import { mediaUrl } from '../../core/settings'
import { tr } from '../../core/translations'
import type { PaymentProduct } from '../../models/payment'
import { AppButton, MainButton } from '../../ui/AppButton'
import { Diamond } from '../../ui/Diamond'
import { LoadableView } from '../../ui/LoadableView'
import { AppImage } from '../../ui/picture/AppImage'
import { Spinner } from '../../ui/Spinner'
import { StatusView } from '../../ui/StatusView'
import {
  type PaymentMethodName,
  paymentMethodIcon,
  paymentMethodName,
  paymentMethodOfProduct,
  paymentMethodsOf,
} from '../payment/paymentMethods'
import type { TopupController } from './TopupController'

/** In whole units, with one digit after the point at least. */
const priceText = ({ currencyMark, price }: PaymentProduct) =>
  `${currencyMark} ${price % 100 === 0 ? (price / 100).toFixed(1) : price / 100}`

/** The packages of diamonds, and the payment methods. */
export const TopupChoice = ({ topup }: { topup: TopupController }) => {
  // Only a list with at least one package gets the tiles. Null and an empty list both go on to
  // `LoadableView`, whose content is the notice that there is nothing to buy.
  if (topup.products.value?.length) return <Choice topup={topup} products={topup.products.value} />
  return (
    <div class="grid flex-1 place-items-center py-40">
      <LoadableView of={topup.products} compact>
        {() => <StatusView kind="empty" text={tr('暂无商品')} compact />}
      </LoadableView>
    </div>
  )
}

/**
 * The tiles are filtered by the chosen method, but the methods are gathered from all products. If
 * they came from the filtered ones, only the current method would be left and nobody could switch.
 */
const Choice = ({ topup, products }: { topup: TopupController; products: readonly PaymentProduct[] }) => (
  <>
    <div class="grid grid-cols-3 gap-12 p-20 large:grid-cols-2" role="radiogroup" aria-label={tr('选择充值数量')}>
      {products
        .filter((product) => paymentMethodOfProduct(product) === topup.method.value)
        .map((product) => (
          <ProductTile
            key={product.id}
            product={product}
            isSelected={product.id === topup.selectedId.value}
            onTap={() => topup.select(product)}
          />
        ))}
    </div>
    <PaymentMethods topup={topup} methods={paymentMethodsOf(products)} />
  </>
)

interface TileProps {
  product: PaymentProduct
  isSelected: boolean
  /**
   * The tile does not know the controller; `Choice` binds the product to the tap.
   */
  onTap: () => void
}

/**
 * The price counts hundredths of a unit, which `priceText` turns into whole units: 6800 becomes
 * 68.0, 650 becomes 6.5 and 655 becomes 6.55. Only full units need `toFixed`, as they would
 * otherwise show no digit after the point.
 */
const ProductTile = ({ product, isSelected, onTap }: TileProps) => {
  // The type of this value is not assured, so it is drawn only if it proves to be a text that is
  // not empty.
  const corner = product.extra?.top_right_icon
  return (
    <button
      type="button"
      role="radio"
      aria-checked={isSelected}
      class={`app-button relative aspect-[1.2] flex-col gap-4 rounded-16 border-[1.5px] ${isSelected ? 'border-accent bg-accent/12' : 'border-white/8 bg-white/4'}`}
      onClick={onTap}
    >
      <span class="flex items-center gap-4 font-number text-18 font-semibold">
        <Diamond size={18} />
        {product.name}
      </span>
      <span class={`font-number text-13 ${isSelected ? 'text-white/80' : 'text-white/60'}`}>{priceText(product)}</span>
      {typeof corner === 'string' && corner && (
        <AppImage class="absolute top-0 right-0" source={corner} width={28} height={18} />
      )}
    </button>
  )
}

/**
 * Each method stands here once, in the order in which the products first name it. A tap can change
 * the package as well, since `selectMethod` looks for one of the same price.
 */
const PaymentMethods = ({ topup, methods }: { topup: TopupController; methods: readonly PaymentMethodName[] }) => (
  <div class="px-20 pb-20" role="radiogroup" aria-label={tr('支付方式')}>
    <h2 class="mb-8 text-14 font-medium text-white/80">{tr('支付方式')}</h2>
    <div class="rounded-16 bg-white/4 px-16">
      {methods.map((method) => {
        // Decides both the state told to screen readers and the picture of the checkmark, so the
        // two cannot differ.
        const isSelected = method === topup.method.value
        return (
          <button
            type="button"
            role="radio"
            aria-checked={isSelected}
            key={method}
            class="app-button h-56 w-full justify-start gap-12 text-15"
            onClick={() => topup.selectMethod(method)}
          >
            <AppImage source={paymentMethodIcon[method]} width={24} height={24} />
            <span class="flex-1 text-left">{paymentMethodName(method)}</span>
            <AppImage source={`assets/icons/login_${isSelected ? 'checked' : 'uncheck'}.png`} width={20} height={20} />
          </button>
        )
      })}
    </div>
  </div>
)

/**
 * The address is put together at the tap, so it uses the media host that is set by then.
 */
const openTerms = () =>
  navigateTo('/web', {
    arguments: { url: `${mediaUrl()}/term/cn/payment.html`, show_app_nav_bar: true, title: tr('《充值协议》') },
  })

/**
 * The button has no action while the products are missing or a payment is under way; the spinner
 * stands for the latter. An empty list still counts as loaded: the button then works, and `buy`
 * answers with the toast to choose a package. The same happens if a change of method left nothing
 * chosen.
 */
export const TopupBar = ({ topup }: { topup: TopupController }) => (
  <footer class="px-20 pt-8 pb-safe text-center">
    <MainButton
      class={`w-full ${topup.products.value ? '' : 'opacity-50'}`}
      onTap={topup.products.value && !topup.isPaying.value ? topup.buy : null}
    >
      {topup.isPaying.value ? <Spinner size={20} /> : tr('立即充值')}
    </MainButton>
    <p class="flex flex-wrap items-center justify-center gap-x-4 text-12 text-muted lang-zh:gap-0">
      {tr('充值即表示同意')}
      <AppButton class="h-40 text-accent" onTap={openTerms}>
        {tr('《Pelmo充值协议》')}
      </AppButton>
    </p>
  </footer>
)
