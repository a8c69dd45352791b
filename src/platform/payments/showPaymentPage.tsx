import { listenBackButton } from '../backButton'
import { showOutsidePage } from '../showOutsidePage'

export interface PaymentResult {
  /** 0: paid; 1: it takes a while; -2: the person left. */
  errCode: number
  errStr?: string
}

/** Shows a payment service's page over the app, until it has a result, the person goes "back", or `signal` aborts. */
export const showPaymentPage = (name: string, url: string, signal: AbortSignal): Promise<PaymentResult> =>
  new Promise((answer) => {
    const end = (errCode: number, errStr = '') => {
      removeEventListener('message', hear)
      signal.removeEventListener('abort', leave)
      stopListening()
      hide()
      answer({ errCode, errStr })
    }
    const leave = () => end(-2)
    const hear = ({ origin, data }: MessageEvent) => {
      if (origin === location.origin && typeof data?.payment === 'number') end(data.payment, String(data.why ?? ''))
    }
    const stopListening = listenBackButton(() => {
      leave()
      return true
    })
    const hide = showOutsidePage(
      <div class="outside-page" role="dialog" aria-label={name}>
        <iframe class="size-full border-0 bg-white" src={url} title={name} />
      </div>,
    )
    addEventListener('message', hear)
    signal.addEventListener('abort', leave)
    if (signal.aborted) leave()
  })
