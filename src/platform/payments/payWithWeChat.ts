import { type PaymentResult, showPaymentPage } from './showPaymentPage'

/** What the server asks WeChat for, signed by it. */
export interface WeChatPayRequest {
  appId: string
  partnerId: string
  prepayId: string
  packageValue: string
  nonceStr: string
  timestamp: number
  sign: string
}

/** Opens WeChat over the app. A screen reader hears `name`. */
export const payWithWeChat =
  (service: string, name: string) =>
  ({ prepayId }: WeChatPayRequest, signal: AbortSignal): Promise<PaymentResult> =>
    showPaymentPage(name, `${service}/${encodeURIComponent(prepayId)}`, signal)
