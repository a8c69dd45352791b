import { listenBackButton } from '../backButton'
import { showOutsidePage } from '../showOutsidePage'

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

export interface WeChatPayResponse {
  /** 0: paid; -2: the person left. */
  errCode: number
  errStr?: string
}

/** Opens WeChat over the app. It closes with its answer, with "back", or when `signal` ends. */
export const payWithWeChat =
  (service: string) =>
  ({ prepayId }: WeChatPayRequest, signal: AbortSignal): Promise<WeChatPayResponse> =>
    new Promise((answer) => {
      const end = (errCode: number) => {
        removeEventListener('message', hear)
        signal.removeEventListener('abort', leave)
        stopListening()
        hide()
        answer({ errCode })
      }
      const leave = () => end(-2)
      const hear = ({ origin, data }: MessageEvent) => {
        if (origin === location.origin && typeof data?.payment === 'number') end(data.payment)
      }
      const stopListening = listenBackButton(() => {
        leave()
        return true
      })
      const url = `${service}/${encodeURIComponent(prepayId)}`
      const hide = showOutsidePage(
        <div class="outside-page" role="dialog" aria-label="微信支付">
          <iframe class="size-full border-0 bg-white" src={url} title="微信支付" />
        </div>,
      )
      addEventListener('message', hear)
      signal.addEventListener('abort', leave)
      if (signal.aborted) leave()
    })
