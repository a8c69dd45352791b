/*
 * Offers a membership in a sheet, with a controller made from the scene string that the opener
 * passes as the sheet's argument. The title and subtitle depend on the user's membership in the
 * store, the benefits and products on the controller's card. Buying goes through the terms
 * checkbox first and the confirm dialog second.
 */
import { minuteNow } from '../../core/minuteClock'
import './vip.css'
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { find } from '../../core/services'
import { tr, trCount } from '../../core/translations'
import { LoadableView } from '../../ui/LoadableView'
import { showToast } from '../../ui/toast'
import { VipBenefits } from './VipBenefits'
import { isSubscription, VipBuyController } from './VipBuyController'
import { confirmVip, VipPanel } from './VipPanel'
import { VipProducts } from './VipProducts'

export default screen(
  (sheet: Layer<string>) => new VipBuyController(sheet.arguments),
  (vip) => <VipBuySheet vip={vip} />,
)

const DAY_MS = 24 * 3600_000

const Title = () => {
  const end = find('UserStore').mineInfo.value?.vip?.expireTimestamp
  // Whole days between now and the end, in either direction: 36 hours left and 36 hours past both
  // give 1, and less than a day gives 0. Without an end the number goes unused.
  const days = Math.floor(Math.abs((end ?? 0) - minuteNow()) / DAY_MS)
  const text =
    end === undefined
      ? tr('开通 Lumiq VIP')
      : trCount(end >= minuteNow() ? 'Lumiq VIP 剩余 # 天' : 'Lumiq VIP 已过期 # 天', days)
  // The capturing group makes `split` keep what it matched: "Lumiq VIP 剩余 12 天" becomes "Lumiq ",
  // "VIP", " 剩余 ", "12" and " 天", so the second and fourth parts can get their own style.
  return (
    <h2 class="mt-12 text-center text-20 leading-32 font-semibold">
      {text.split(/(VIP|\d+)/).map((part) => {
        if (part === 'VIP') return <i key={part}>VIP</i>
        if (part !== String(days)) return part
        return (
          <span key={part} class="font-number text-26">
            {days}
          </span>
        )
      })}
    </h2>
  )
}

function subtitle(benefits: number): string {
  const vip = find('UserStore').mineInfo.value?.vip
  // An expired membership takes precedence over the benefit count. Otherwise the line stays empty
  // until the card brings at least one entitlement.
  if (vip && vip.expireTimestamp < minuteNow()) return tr('立即恢复继续尊享特权')
  return benefits > 0 ? trCount('尊享 # 大特权', benefits) : ''
}

const VipBuySheet = ({ vip }: { vip: VipBuyController }) => {
  const benefits = vip.card.value?.entitlements ?? []
  const buy = () => {
    // Here a subscription needs the box ticked before the dialog opens; the dialog doesn't tick
    // it. Other memberships go straight to the dialog, which calls `vip.buy` by default.
    if (isSubscription(vip.selected.peek()) && !vip.isAgreed.peek()) return showToast(tr('请先同意相关协议'))
    return confirmVip(vip)
  }
  return (
    <section class="vip-page flex h-584 max-h-[92cqh] flex-col rounded-t-20 text-[#3a1a0a]">
      <div class="mx-auto mt-8 h-4 w-36 shrink-0 rounded-2 bg-white/70" />
      <Title />
      <p class="mt-4 min-h-18 text-center text-12 text-[#791901]/80">{subtitle(benefits.length)}</p>
      <div class="scroll-area flex min-h-0 flex-1 flex-col justify-center">
        <LoadableView of={vip.card} compact>
          {() => (
            <div class="min-h-full">
              <VipBenefits benefits={benefits} />
              <VipProducts vip={vip} />
            </div>
          )}
        </LoadableView>
      </div>
      <VipPanel vip={vip} onBuy={buy} />
    </section>
  )
}
