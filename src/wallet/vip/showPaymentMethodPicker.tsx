import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { BottomSheetFrame } from '../../ui/layers/BottomSheetFrame'
import { showSheet } from '../../ui/layers/open'
import { AppImage } from '../../ui/picture/AppImage'
import { type PaymentMethodName, paymentMethodIcon, paymentMethodName } from '../payment/paymentMethods'
import { LightCheckmark } from './LightCheckmark'

/** Lets the person choose a payment method. Settles with the new one, or with undefined if it stays the same. */
export const showPaymentMethodPicker = (current: PaymentMethodName, methods: readonly PaymentMethodName[]) =>
  showSheet<PaymentMethodName>('vip_buy_platform_sheet', ({ close }) => (
    <BottomSheetFrame background="#fff" class="text-page">
      <h2 class="mt-20 mb-12 text-center text-16 font-semibold">{tr('选择支付方式')}</h2>
      {methods.map((method) => (
        <AppButton
          key={method}
          class="h-48 w-full justify-start gap-8 px-20 text-16"
          onTap={() => method !== current && close(method)}
        >
          <AppImage source={paymentMethodIcon[method]} width={20} height={20} />
          <span class="flex-1 text-left">{paymentMethodName(method)}</span>
          <LightCheckmark isOn={method === current} />
        </AppButton>
      ))}
      <AppButton class="mt-16 h-48 w-full text-16 text-muted" onTap={() => close()}>
        {tr('取消')}
      </AppButton>
    </BottomSheetFrame>
  ))
