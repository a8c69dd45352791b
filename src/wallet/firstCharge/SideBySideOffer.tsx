/*
 * Lays two tap areas over a banner that shows both packages, and puts a picker for the payment
 * method below them if there are two products or more. All positions are in the units of the
 * banner's design and grow with `--scale`. The chosen method lives in the controller, where the
 * tap areas and the picker share it; the picker itself keeps only whether its list is open.
 */
import { useState } from 'preact/hooks'
import { tr } from '../../core/translations'
import { AppImage } from '../../ui/picture/AppImage'
import type { FirstChargeController } from './FirstChargeController'
import { BuyArea, MethodName, rectangleStyle } from './OfferParts'

/** Shows both packages at once, and below them the payment methods, if there is a choice. */
export const SideBySideOffer = ({ charge }: { charge: FirstChargeController }) => {
  const hasChoice = charge.products.length >= 2
  // Height and offset belong together: 504 - 88 and 474 - 58 both give 416, so the buttons keep
  // their place with and without a choice. They are 40 high and end at 456, which is where the
  // picker begins (504 - 48). Change one of these numbers and the others have to follow.
  const height = hasChoice ? 504 : 474
  const top = height - (hasChoice ? 88 : 58)
  return (
    <section class="first-charge" style={{ height: `calc(${height} * var(--scale))` }}>
      <AppImage class="absolute inset-0 size-full" source={charge.offer.banner} noThumbnail fit="fill" />
      <BuyArea charge={charge} isCheap at={[60, top, 114, 40]} />
      <BuyArea charge={charge} isCheap={false} at={[201, top, 114, 40]} />
      {hasChoice && <MethodPicker charge={charge} top={height - 48} />}
    </section>
  )
}

/**
 * The closed row shows the chosen method, the open list all of them with a check mark at the
 * chosen one.
 */
const MethodPicker = ({ charge, top }: { charge: FirstChargeController; top: number }) => {
  const [isOpen, setOpen] = useState(false)
  return (
    <>
      <button
        type="button"
        class="first-charge-zone app-button gap-6 text-13"
        style={rectangleStyle([60, top, 255, 46])}
        aria-label={tr('支付方式')}
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
      >
        <MethodName method={charge.method.value} />
        <AppImage source="assets/icons/arrow_down_gray.png" class={isOpen ? 'rotate-180' : ''} width={12} height={12} />
      </button>
      {isOpen && (
        <div class="first-charge-list" role="radiogroup" aria-label={tr('支付方式')}>
          {charge.methods.map((method) => (
            <button
              key={method}
              type="button"
              role="radio"
              aria-checked={method === charge.method.value}
              class="app-button h-44 w-full justify-start gap-6 px-14 text-13"
              onClick={() => {
                // A tap closes the list even on the method that is already chosen, so the list can
                // be left without a change.
                charge.selectMethod(method)
                setOpen(false)
              }}
            >
              <MethodName method={method} />
              <span class="ml-auto size-14">
                {method === charge.method.value && (
                  <AppImage source="assets/images/first_charge/channel_checked_v2.png" width={14} height={14} />
                )}
              </span>
            </button>
          ))}
        </div>
      )}
    </>
  )
}
