import { reportRoute } from '../../account/letters/reportRoute'
import type { Layer } from '../../core/layers'
import { replaceWith } from '../../core/navigation'
import { tr } from '../../core/translations'
import type { HomeBalloonModel } from '../../models/balloon'
import { changeBlocked } from '../../relation/changeBlocked'
import { AppButton } from '../../ui/AppButton'
import { BottomSheetFrame } from '../../ui/layers/BottomSheetFrame'
import { showSheet } from '../../ui/layers/open'
import { showToast } from '../../ui/toast'

const ROW = 'h-56 w-full text-16 font-semibold'

/** Reports a letter, or blocks who wrote it. Either ends the reading. */
export const showBalloonReportSheet = ({ balloonId, userId }: HomeBalloonModel, letter: Layer<any>) =>
  showSheet('balloon_report_sheet', (sheet) => {
    const report = () => {
      sheet.close()
      void replaceWith(reportRoute('balloon', balloonId))
    }
    const block = async () => {
      if (!(await changeBlocked(userId, true))) return showToast(tr('拉黑失败'))
      sheet.close()
      letter.close()
      showToast(tr('不再为你推荐此人的信件'))
    }
    return (
      <BottomSheetFrame background="#1d1525">
        <AppButton class={ROW} onTap={report}>
          {tr('举报')}
        </AppButton>
        <AppButton class={ROW} onTap={block}>
          {tr('拉入黑名单')}
        </AppButton>
        <AppButton class="h-56 w-full text-16 font-medium text-white/60" onTap={() => sheet.close()}>
          {tr('取消')}
        </AppButton>
      </BottomSheetFrame>
    )
  })
