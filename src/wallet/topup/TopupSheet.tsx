/*
 * Offers the same purchase as the top-up page, in a sheet from below. The middle part scrolls by
 * itself, so the header and the buy button stay in view however many packages there are.
 */
import type { Layer } from '../../core/layers'
import { navigateTo } from '../../core/navigation'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { BottomSheetFrame } from '../../ui/layers/BottomSheetFrame'
import { TopupController } from './TopupController'
import { TopupBar, TopupChoice } from './TopupParts'

const openHelp = () => navigateTo('/web', { arguments: { url: '/pages/topup.html', show_app_nav_bar: true } })

/**
 * The sheet's argument is the scene that `showTopupSheet` was given. The minimum height is capped
 * at the same 85cqh as the maximum, because in CSS a larger minimum would win on a low screen.
 */
export default screen(
  (sheet: Layer<string>) => new TopupController(sheet.arguments),
  (topup) => (
    <BottomSheetFrame class="flex max-h-[85cqh] min-h-[min(32.5rem,85cqh)] flex-col" background="var(--color-sheet)">
      <header class="relative mt-8 flex h-44 shrink-0 items-center justify-center">
        <h2 class="text-16 font-semibold">{tr('充值钻石')}</h2>
        <div class="absolute right-8">
          <AppButton class="h-44 px-12 text-14 text-white/60" onTap={openHelp}>
            {tr('帮助')}
          </AppButton>
        </div>
      </header>
      <div class="scroll-area flex min-h-0 flex-1 flex-col">
        <TopupChoice topup={topup} />
      </div>
      <TopupBar topup={topup} />
    </BottomSheetFrame>
  ),
)
