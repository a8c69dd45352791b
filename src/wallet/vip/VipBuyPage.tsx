/*
 * Builds the full membership page around one VipBuyController, created from the page's `scene`
 * parameter. The member header reads the user store directly, while the offers wait for the
 * controller's card to load. The products and the foot panel share the controller's selection, so
 * a tap on a card changes the description and the price too. The panel's buy button comes back to
 * the page, which decides whether the person must still confirm.
 */
import { minuteNow } from '../../core/minuteClock'
import './vip.css'
import { timeDistanceText } from '../../account/mine/timeDistanceText'
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { find } from '../../core/services'
import { tr, trCount } from '../../core/translations'
import type { MineInfoModel } from '../../models/session'
import type { VipCardModel } from '../../models/vip'
import { AppNavBar } from '../../ui/AppNavBar'
import { LoadableView } from '../../ui/LoadableView'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'
import { isSubscription, VipBuyController } from './VipBuyController'
import { confirmVip, VipPanel } from './VipPanel'
import { VipProducts } from './VipProducts'

export default screen(
  (page: Layer) => new VipBuyController(page.parameters.scene ?? ''),
  (vip) => <VipBuyPage vip={vip} />,
)

const VipBuyPage = ({ vip }: { vip: VipBuyController }) => {
  const buy = () => {
    // A one-time membership, or a subscription already agreed to, is bought without a dialog. With
    // nothing selected this path is taken too, and `vip.buy` returns before paying.
    if (!isSubscription(vip.selected.peek()) || vip.isAgreed.peek()) return vip.buy()
    return confirmVip(vip, () => {
      // Confirming counts as ticking the box in the panel, so a later attempt skips the dialog.
      // Both steps run in the confirming call itself, since `buy` has to start inside a tap
      // handler.
      vip.isAgreed.value = true
      return vip.buy()
    })
  }
  return (
    <div class="vip-page flex h-full flex-col text-[#3a1a0a]">
      <div class="scroll-area flex min-h-0 flex-1 flex-col">
        <AppNavBar class="vip-bar" title={tr('会员中心')} titleColor="#3a1a0a" />
        <Member info={find('UserStore').mineInfo.value} />
        <LoadableView of={vip.card}>{(card) => <Offers vip={vip} card={card} />}</LoadableView>
      </div>
      <VipPanel vip={vip} onBuy={buy} />
    </div>
  )
}

const Offers = ({ vip, card }: { vip: VipBuyController; card: VipCardModel }) => (
  <>
    <VipProducts vip={vip} />
    <p class="mx-20 mt-12 mb-20 min-h-18 shrink-0 text-12 text-[#791901]/80">
      {String(vip.selected.value?.extra?.product_description ?? '')}
    </p>
    <h2 class="px-20 text-16 font-semibold">{trCount('尊享 # 大特权', card.entitlements.length)}</h2>
    <p class="mt-4 mb-20 px-20 text-12 text-[#791901]/70">{tr('权益持续更新中')}</p>
    <ul class="px-20">
      {card.entitlements.map(({ title, desc, icon }) => (
        <li key={title} class="mb-20 flex items-center gap-12">
          <AppImage class="rounded-16" source={icon} width={56} height={56} />
          <span>
            <b class="text-14 font-semibold">{title}</b>
            <p class="text-12 text-[#791901]/80">{desc}</p>
          </span>
        </li>
      ))}
    </ul>
  </>
)

const Member = ({ info }: { info: MineInfoModel | null }) => (
  <section class="vip-member">
    {info && <UserAvatar user={info} frameId={info.avatarFrameId} size={44} onTap={null} />}
    <div class="min-w-0 flex-1">
      <p dir="auto" class="truncate text-16 font-semibold">
        {info?.nickname}
      </p>
      <Status info={info} />
    </div>
    <span class="font-number text-28 font-black text-[#ffd09f] italic">VIP</span>
  </section>
)

function Status({ info }: { info: MineInfoModel | null }) {
  // Without user info the paragraph stays empty but keeps its height, so the header doesn't jump.
  // The text about having no membership needs info that has arrived without a `vip`.
  if (!info?.vip) return <p class="mt-2 min-h-18 text-12">{info && tr('暂未激活会员身份')}</p>
  const { expireTimestamp } = info.vip
  // An end equal to the current minute still counts as a running membership. The flag picks both
  // the colour and the wording, in which the time distance replaces the `#`.
  const isMember = expireTimestamp >= minuteNow()
  return (
    <p class={`mt-2 text-12 ${isMember ? 'text-accent' : 'text-[#94949f]'}`}>
      {tr(isMember ? '尊享中，剩余#' : '会员身份已过期#').replace('#', timeDistanceText(expireTimestamp))}
    </p>
  )
}
