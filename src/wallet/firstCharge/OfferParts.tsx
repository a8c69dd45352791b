import { tr } from '../../core/translations'
import { AppImage } from '../../ui/picture/AppImage'
import { Spinner } from '../../ui/Spinner'
import { type PaymentMethodName, paymentMethodIcon, paymentMethodName } from '../payment/paymentMethods'
import type { FirstChargeController } from './FirstChargeController'

/** A rectangle on the banner, in the units of its design. */
export type Rectangle = readonly [left: number, top: number, width: number, height: number]

export const rectangleStyle = ([left, top, width, height]: Rectangle) =>
  Object.fromEntries(
    Object.entries({ left, top, width, height }).map(([side, units]) => [side, `calc(${units} * var(--scale))`]),
  )

interface ButtonProps {
  charge: FirstChargeController
  isCheap: boolean
  at: Rectangle
}

/** The tap area over a button that is part of the banner. Covers it with a spinner while a payment is under way. */
export const BuyArea = ({ charge, isCheap, at }: ButtonProps) => {
  const isPaying = charge.isPaying.value
  const price = (isCheap ? charge.offer.cheapProducts : charge.offer.products)[0]?.priceDescription
  return (
    <button
      type="button"
      class={`first-charge-zone app-button ${isPaying ? 'bg-[#ff7a35] text-white' : ''}`}
      style={rectangleStyle(at)}
      aria-label={`${price} ${tr('立即购买')}`}
      disabled={isPaying}
      onClick={() => charge.buy(isCheap)}
      data-takes-one-tap
    >
      {isPaying && <Spinner size={20} />}
    </button>
  )
}

/** The icon and name of a payment method. App stores are called "other". */
export const MethodName = ({ method }: { method: PaymentMethodName }) => {
  const isStore = method === 'google' || method === 'apple'
  return (
    <>
      {!isStore && <AppImage source={paymentMethodIcon[method]} width={18} height={18} />}
      <span>{isStore ? tr('其他支付') : paymentMethodName(method)}</span>
    </>
  )
}
