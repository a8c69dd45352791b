import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { BottomSheetFrame } from '../../ui/layers/BottomSheetFrame'
import { showSheet } from '../../ui/layers/open'
import { AppImage } from '../../ui/picture/AppImage'
import { type PaymentMethodName, paymentMethodIcon, paymentMethodName } from '../payment/paymentMethods'
import { LightMark } from './LightMark'

/** Settles with another payer than the current one, or with nothing. */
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
          <LightMark isOn={method === current} />
        </AppButton>
      ))}
      <AppButton class="mt-16 h-48 w-full text-16 text-muted" onTap={() => close()}>
        {tr('取消')}
      </AppButton>
    </BottomSheetFrame>
  ))
