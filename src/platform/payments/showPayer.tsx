import { listenBackButton } from '../backButton'
import { showOutsidePage } from '../showOutsidePage'

export interface PayerAnswer {
  /** 0: paid; 1: it takes a while; -2: the person left. */
  errCode: number
  errStr?: string
}

/** Lays a payer's page over the app. It closes with its answer, with "back", or when `signal` ends. */
export const showPayer = (name: string, url: string, signal: AbortSignal): Promise<PayerAnswer> =>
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
