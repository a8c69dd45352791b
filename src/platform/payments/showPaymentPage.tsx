import { listenBackButton } from '../backButton'
import { showOutsidePage } from '../showOutsidePage'

/** Shows a payment service's page over the app, until it has a result, the person goes "back", or `signal` aborts. */
export const showPaymentPage = (name: string, url: string, signal: AbortSignal): Promise<PaymentResult> =>
  new Promise((answer) => {
    const end = (errCode: number, errStr = '') => {
      removeEventListener('message', hear)
      signal.removeEventListener('abort', leave)
      stopListening()
      hide()
      if (errCode !== LEFT || signal.aborted) answer({ errCode, errStr })
      else void askWhetherPaid(url).then(answer)
    }
    const leave = () => end(LEFT)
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

export interface PaymentResult {
  /** 0: paid; 1: it takes a while; -2: the person left. */
  errCode: number
  errStr?: string
}

const LEFT = -2
const UNKNOWN = 1
const ASK_MS = 5000

/** Who leaves the page may have paid: it shows nothing of a payment whose answer was lost. */
async function askWhetherPaid(url: string): Promise<PaymentResult> {
  const answer = await fetch(`${url}/result`, { signal: AbortSignal.timeout(ASK_MS) }).catch(() => null)
  return { errCode: answer?.ok ? await answer.json() : UNKNOWN }
}
