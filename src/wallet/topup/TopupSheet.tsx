import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { BottomSheetFrame } from '../../ui/layers/BottomSheetFrame'
import { TopupController } from './TopupController'
import { TopupBar, TopupChoice } from './TopupParts'

export default screen(
  (sheet: Layer<string>) => new TopupController(sheet.arguments),
  (topup) => (
    <BottomSheetFrame class="flex max-h-[85vh] min-h-520 flex-col" background="var(--color-sheet)">
      <h2 class="mt-16 text-center text-16 font-semibold">{tr('充值钻石')}</h2>
      <div class="scroll-area flex min-h-0 flex-1 flex-col">
        <TopupChoice topup={topup} />
      </div>
      <TopupBar topup={topup} />
    </BottomSheetFrame>
  ),
)
