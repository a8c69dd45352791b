/*
 * Shows the banner of the chosen tab and lays transparent tap areas over the tabs and the button
 * painted on it. Tab and payment method are held by the controller: a tap changes them there, and
 * the banner, the marks for screen readers and the product that `BuyArea` buys follow from it. The
 * methods stand in a row of their own, which makes the section 30 units higher when there is a
 * choice.
 */
import { tr } from '../../core/translations'
import { AppImage } from '../../ui/picture/AppImage'
import type { FirstChargeController } from './FirstChargeController'
import { BuyArea, MethodName, rectangleStyle } from './OfferParts'

/**
 * The values of `isCheap`, from left to right. The order counts: the index gives the place of a
 * tap area, so the cheap package lies at 60 and the other at 60 + 127.5 = 187.5, and both must
 * match the tabs in the picture.
 */
const TABS = [true, false]

/** Shows one package at a time. Tabs and button are part of the banner; here are the tap areas over them. */
export const TabbedOffer = ({ charge }: { charge: FirstChargeController }) => {
  const { banner, cheapBanner } = charge.offer
  const hasChoice = charge.products.length >= 2
  // Methods and button are measured from the lower edge. With a choice the methods reach from 378
  // to 408 and the button begins at 416; without one it begins at 386. In both cases it ends at
  // the edge.
  const height = hasChoice ? 468 : 438
  return (
    <section class="first-charge" style={{ height: `calc(${height} * var(--scale))` }}>
      {TABS.map((isCheap) => (
        // Both are loaded from the beginning, so that a tab switches at once.
        <AppImage
          key={String(isCheap)}
          class={`absolute inset-0 size-full ${isCheap === charge.isCheapTab.value ? '' : 'invisible'}`}
          source={isCheap ? cheapBanner : banner}
          noThumbnail
          fit="fill"
        />
      ))}
      <div role="tablist">
        {TABS.map((isCheap, at) => (
          <button
            key={String(isCheap)}
            type="button"
            role="tab"
            aria-selected={isCheap === charge.isCheapTab.value}
            aria-label={isCheap ? tr('1元') : tr('6元')}
            class="first-charge-zone app-button"
            style={rectangleStyle([60 + at * 127.5, 129, 127.5, 36])}
            onClick={() => charge.selectTab(isCheap)}
          />
        ))}
      </div>
      {hasChoice && (
        <div
          class="absolute flex justify-center gap-8"
          style={rectangleStyle([42, height - 90, 291, 30])}
          role="radiogroup"
          aria-label={tr('支付方式')}
        >
          {charge.methods.map((method) => {
            // Read from the controller, so exactly the method that will be used for paying is
            // marked.
            const isChosen = method === charge.method.value
            return (
              <button
                key={method}
                type="button"
                role="radio"
                aria-checked={isChosen}
                class={`app-button h-full gap-4 rounded-15 border-[1.5px] px-10 text-12 ${isChosen ? 'border-accent bg-white font-medium' : 'border-transparent bg-white/60'}`}
                onClick={() => charge.selectMethod(method)}
              >
                <MethodName method={method} />
              </button>
            )
          })}
        </div>
      )}
      <BuyArea charge={charge} isCheap={charge.isCheapTab.value} at={[87, height - 52, 201, 52]} />
    </section>
  )
}
