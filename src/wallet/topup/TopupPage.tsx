/*
 * Shows the balance, the packages and the buy button as a full page. One `TopupController` is made
 * for the page and handed to both `TopupChoice` and `TopupBar`, so a tile tapped in the one is
 * what the button in the other buys.
 */
import type { Layer } from '../../core/layers'
import { navigateTo } from '../../core/navigation'
import { screen } from '../../core/Slot'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { Diamond } from '../../ui/Diamond'
import { Page } from '../../ui/Page'
import { AppImage } from '../../ui/picture/AppImage'
import { FirstChargeEntrance } from '../firstCharge/FirstChargeEntrance'
import { TopupController } from './TopupController'
import { TopupBar, TopupChoice } from './TopupParts'

/**
 * The scene goes into the analytics event that the controller sends on opening; if it is
 * undefined, the controller's default, an empty text, takes its place.
 */
export default screen(
  (page: Layer) => new TopupController(page.parameters.scene),
  (topup) => <TopupPage topup={topup} />,
)

/**
 * The balance is read from `UserStore` and not from `topup`: `takeDiamondBalance` writes there, so
 * a refresh after a payment needs no step on this page.
 */
const TopupPage = ({ topup }: { topup: TopupController }) => (
  <Page
    title={tr('钻石充值')}
    actions={
      <AppButton class="h-40 px-10 text-14 text-white/80" onTap={() => navigateTo('/topupRecord')}>
        {tr('明细记录')}
      </AppButton>
    }
    foot={<TopupBar topup={topup} />}
  >
    <section class="relative mx-20 mt-8 h-96 shrink-0 overflow-hidden rounded-20 px-20 py-16 text-[#27336d]">
      <AppImage class="absolute inset-0 size-full" source="assets/images/topup/balance_bg.png" fit="fill" />
      <h2 class="relative text-13 text-[#27336d]/70">{tr('余额')}</h2>
      <p class="relative mt-4 flex items-center gap-8 font-number text-28 font-semibold" data-name="balance">
        <Diamond size={28} source="assets/images/topup/diamond.png" />
        {find('UserStore').diamonds}
      </p>
      <div class="absolute right-16 bottom-12">
        <FirstChargeEntrance />
      </div>
    </section>
    <h2 class="mt-24 -mb-8 px-20 text-14 font-medium text-white/80">{tr('选择充值数量')}</h2>
    <TopupChoice topup={topup} />
  </Page>
)
