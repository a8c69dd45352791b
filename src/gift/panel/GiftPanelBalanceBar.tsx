/*
 * Shows the person's diamonds beside a way to get more, and whatever action suits the selected
 * gift. The balance comes from the user store; selection, count and progress come from the panel's
 * controller, which the buttons call back. Without a selected gift there is neither a give button
 * nor an open button.
 */
import { navigateTo } from '../../core/navigation'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { Diamond } from '../../ui/Diamond'
import { AppImage } from '../../ui/picture/AppImage'
import { Spinner } from '../../ui/Spinner'
import { TapToClose } from '../../ui/TapToClose'
import { FirstChargeGiftTip } from '../../wallet/firstCharge/FirstChargeGiftTip'
import { firstChargeOffer } from '../../wallet/firstCharge/firstChargeOffer'
import { showTopupSheet } from '../../wallet/topup/showTopupSheet'
import { COUNTS, type GiftPanelController } from './GiftPanelController'

interface Props {
  panel: GiftPanelController
  /**
   * Handed to the top-up page as `scene` from the first-charge tip. The top-up sheet is opened
   * without it.
   */
  topUpScene: string
}

/** The foot of the gift panel: the balance, topping up, how many to give, and the button that gives. */
export const GiftPanelBalanceBar = ({ panel, topUpScene }: Props) => (
  <footer class="relative flex min-h-32 items-center bg-sheet px-16 pt-2 pb-safe">
    <Diamond size={20} />
    <span class="mx-4 font-number text-12 font-medium" data-name="balance">
      {find('UserStore').diamonds}
    </span>
    {firstChargeOffer() ? (
      <FirstChargeGiftTip onTap={() => navigateTo('/topup', { parameters: { scene: topUpScene } })} />
    ) : (
      <AppButton class="h-32 px-4 text-12 text-[#ffdb94]" onTap={() => showTopupSheet()}>
        {tr('充值')}
      </AppButton>
    )}
    <span class="flex-1" />
    {panel.selectedGift.value?.canBeGiven && <SendGroup panel={panel} />}
    {panel.selectedGift.value?.isBox && (
      <AppButton class={PINK} onTap={panel.openBox} takesOneTap>
        {tr('开启 ')}
      </AppButton>
    )}
  </footer>
)

/**
 * Shared by the button that gives and the one that opens a box. The components above may use it,
 * since they read it when they are drawn, after the module has run.
 */
const PINK = 'h-32 min-w-80 rounded-24 bg-linear-to-r from-[#ff3f93] to-[#ff887f] px-12 text-14'

/**
 * The spinner belongs to the exact choice on its way: going from 1 to 5 hides it while the 1 is
 * still being sent, because 5 would be another gift. It is placed absolutely, so the label doesn't
 * move. `relative` on the group anchors the count picker above it.
 */
const SendGroup = ({ panel }: { panel: GiftPanelController }) => (
  <div class="relative flex rounded-16 bg-white/5">
    <AppButton class="h-32 gap-4 px-16" label={`${tr('数量')} ${panel.count.value}`} onTap={panel.openCountPicker}>
      <span class="font-number text-14 font-semibold">{panel.count.value}</span>
      <AppImage source="assets/icons/gift_count_up_arrow.png" width={10} height={10} />
    </AppButton>
    {panel.isCountPickerOpen.value && <CountPicker panel={panel} />}
    <AppButton class={PINK} onTap={panel.send} takesOneTap>
      {tr('赠送')}
      {panel.isSending.value && (
        <span class="absolute end-8 flex">
          <Spinner size={12} isLate />
        </span>
      )}
    </AppButton>
  </div>
)

/** Opens above the count. A tap beside it closes it, and keeps the count. */
const CountPicker = ({ panel }: { panel: GiftPanelController }) => (
  <>
    <TapToClose class="fixed inset-0" onClose={() => panel.chooseCount(null)} />
    <div
      class="absolute bottom-48 left-0 flex flex-col overflow-hidden rounded-16 bg-[#303040]"
      data-name="gift_count_selector"
    >
      {COUNTS.map((count) => (
        <AppButton key={count} class="h-38 w-88 font-number text-16 font-medium" onTap={() => panel.chooseCount(count)}>
          {count}
        </AppButton>
      ))}
    </div>
  </>
)
