/*
 * Draws the payment method, buy button and terms under both the page and the sheet, and supplies
 * the confirm dialog they share. It keeps no state: it renders from the controller's reactive
 * values and hands changes back through the controller's methods. What a tap on the buy button
 * does is up to the caller's `onBuy`, because page and sheet ask for agreement differently.
 */
import { navigateTo } from '../../core/navigation'
import { mediaUrl } from '../../core/settings'
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import { AppImage } from '../../ui/picture/AppImage'
import { Spinner } from '../../ui/Spinner'
import { paymentMethodIcon, paymentMethodName } from '../payment/paymentMethods'
import { LightCheckmark } from './LightCheckmark'
import { showPaymentMethodPicker } from './showPaymentMethodPicker'
import { isSubscription, type VipBuyController } from './VipBuyController'
import { amountText } from './VipProducts'

/** The foot of the page and of the sheet: payment method, price and terms. Keeps its place empty until there are offers. */
export const VipPanel = ({ vip, onBuy }: { vip: VipBuyController; onBuy: () => unknown }) => (
  <footer class="shrink-0 rounded-t-24 bg-[#fffbf1] px-20 pb-safe text-page">
    {vip.card.value ? <Purchase vip={vip} onBuy={onBuy} /> : <div class="h-136" />}
  </footer>
)

const Purchase = ({ vip, onBuy }: { vip: VipBuyController; onBuy: () => unknown }) => {
  // Null when the card lists nothing for the chosen method. The buy button then has no tap handler
  // and shows no amount.
  const product = vip.selected.value
  // Prices count hundredths of the currency, so 9800 before and 7800 now gives 20. Fractions are
  // dropped: a saving of 50 gives 0, and the line about it is hidden, as it is when the original
  // price is lower.
  const saved = product ? Math.trunc((product.originPrice - product.price) / 100) : 0
  return (
    <>
      {vip.availablePaymentMethods.length > 0 ? (
        <AppButton
          class="h-48 w-full justify-start gap-8 text-12"
          label={`${tr('选择支付方式')} ${paymentMethodName(vip.method.value)}`}
          onTap={async () => {
            // The picker gives undefined when the method stays the same, and then nothing changes.
            // A new one goes through `setPaymentMethod`, which also moves the selection to a
            // product of that method; writing `method` alone would leave a product of the old one
            // selected.
            const method = await showPaymentMethodPicker(vip.method.peek(), vip.availablePaymentMethods)
            if (method) vip.setPaymentMethod(method)
          }}
        >
          <AppImage source={paymentMethodIcon[vip.method.value]} width={20} height={20} />
          <span class="flex-1 text-left">{paymentMethodName(vip.method.value)}</span>
          <span class="size-8 rotate-45 border-t-[1.5px] border-r-[1.5px] border-muted" />
        </AppButton>
      ) : (
        <div class="h-16" />
      )}
      <AppButton
        class="h-48 w-full flex-col rounded-24 bg-linear-to-r from-[#3a2a22] to-[#16110f] text-white"
        onTap={product && !vip.isPaying.value ? onBuy : null}
        takesOneTap
      >
        {vip.isPaying.value ? (
          <Spinner size={20} />
        ) : (
          <>
            <span class="flex items-baseline gap-4 text-14">
              <span class="font-number text-16 font-semibold">{product && amountText(product, product.price)}</span>
              {tr('立即购买')}
            </span>
            {product && saved > 0 && (
              <span class="text-10 text-white/60">
                {tr('已优惠 ')}
                {product.currencyMark}
                {saved}
              </span>
            )}
          </>
        )}
      </AppButton>
      <Agreement vip={vip} />
    </>
  )
}

/**
 * `page` goes into the address as it is, without encoding, so pass plain file names, as the two
 * callers below do.
 */
const openTerms = (page: string) =>
  navigateTo('/web', { arguments: { url: `${mediaUrl()}/term/cn/${page}.html`, show_app_nav_bar: true } })

const Agreement = ({ vip }: { vip: VipBuyController }) => {
  // Read with `.value`, so the checkbox and the second agreement come and go with the selected
  // product. The tick itself is kept in the controller and survives a switch to another product
  // and back.
  const renews = isSubscription(vip.selected.value)
  return (
    <div class="flex min-h-40 flex-wrap items-center justify-center text-11 text-[#6b6b76]">
      {renews && (
        <button
          type="button"
          role="checkbox"
          aria-checked={vip.isAgreed.value}
          aria-label={tr('阅读并同意')}
          class="app-button size-40"
          onClick={vip.toggleAgreement}
        >
          <LightCheckmark isOn={vip.isAgreed.value} />
        </button>
      )}
      {tr('开通前确认')}
      <AppButton class="h-40 px-2 font-semibold underline" onTap={() => openTerms('vip')}>
        {tr('Lumiq会员服务协议')}
      </AppButton>
      {renews && (
        <AppButton class="h-40 px-2 font-semibold underline" onTap={() => openTerms('continuous_subscription')}>
          {tr('Lumiq自动订阅服务协议')}
        </AppButton>
      )}
    </div>
  )
}

/** Asks once more before money moves. */
export const confirmVip = (vip: VipBuyController, onConfirm: () => unknown = vip.buy) =>
  showConfirmDialog('vip_buy_alert', {
    lightStyle: true,
    title: tr('确认开通'),
    message: isSubscription(vip.selected.peek())
      ? tr('我已阅读并同意《用户协议》、《Lumiq自动订阅服务协议》确认开通该服务')
      : tr('我已阅读并同意《用户协议》、《Lumiq会员服务协议》确认开通该服务'),
    confirmText: tr('继续开通'),
    cancelText: tr('暂不'),
    // Calls `onConfirm` at once and drops its promise, so the dialog is not handed the whole
    // payment to wait for. Don't put an await before it: `vip.buy` must begin in the tap's own
    // handler or the browser blocks the payment tab.
    onConfirm: () => void onConfirm(),
  })
