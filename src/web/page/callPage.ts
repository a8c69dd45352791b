import { ScreenMetrics } from '../../core/device'
import { writeJson } from '../../models/json'

/** Calls a function that the page has under `window.pelmo`, if it has one. */
export type CallPage = (name: string, ...values: unknown[]) => void

export const callOver =
  (tell: (text: string) => void): CallPage =>
  (name, ...values) =>
    tell(writeJson([name, ...values]))

const BAR_HEIGHT = 56

/** Tells the page how much of it the phone's own edges cover. */
export function tellInsets(call: CallPage) {
  const { topInset, bottomInset } = ScreenMetrics
  call('_setInsets', {
    flutterNavigationHeight: topInset + BAR_HEIGHT,
    flutterSafeAreaTop: topInset,
    flutterSafeAreaBottom: bottomInset,
  })
}
