import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { BottomSheetFrame } from '../../ui/BottomSheetFrame'
import { showSheet } from '../../ui/open'

/** Offers to report. True: the person wants to, and the sheet has gone. */
export const showReportSheet = () =>
  showSheet<boolean>('/report_sheet', (sheet) => (
    <BottomSheetFrame class="flex flex-col">
      <AppButton class="mt-12 h-56 text-16 font-semibold" onTap={() => sheet.close(true)}>
        {tr('举报')}
      </AppButton>
      <AppButton class="h-56 text-16 font-medium text-white/60" onTap={() => sheet.close()}>
        {tr('取消')}
      </AppButton>
    </BottomSheetFrame>
  ))
