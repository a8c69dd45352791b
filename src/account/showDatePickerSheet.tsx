/*
 * Opens a bottom sheet with a date wheel and hands the chosen day back as a promise. The wheel
 * writes each change into a local variable, and only the done button passes that variable to
 * `sheet.close`; cancel closes without a value.
 */
import { tr } from '../core/translations'
import { AppButton } from '../ui/AppButton'
import { DateWheel } from '../ui/input/DateWheel'
import { BottomSheetFrame } from '../ui/layers/BottomSheetFrame'
import { showSheet } from '../ui/layers/open'

interface Range {
  initial: Date
  earliest: Date
  latest: Date
}

/** Resolves to the day that was picked, or to undefined. */
export function showDatePickerSheet({ initial, earliest, latest }: Range): Promise<Date | undefined> {
  // Starts at `initial`, so that done without a turn of the wheel still resolves to a date.
  let picked = initial
  return showSheet<Date>('/date_picker_sheet', (sheet) => (
    <BottomSheetFrame>
      <div class="flex items-center justify-between px-16 py-8 text-16 font-semibold">
        <AppButton class="h-40 text-white/60" onTap={() => sheet.close()}>
          {tr('取消')}
        </AppButton>
        <h2>{tr('选择日期')}</h2>
        <AppButton class="h-40 text-accent" onTap={() => sheet.close(picked)}>
          {tr('完成')}
        </AppButton>
      </div>
      <DateWheel
        initial={initial}
        earliest={earliest}
        latest={latest}
        onChange={(date) => {
          picked = date
        }}
      />
    </BottomSheetFrame>
  ))
}
