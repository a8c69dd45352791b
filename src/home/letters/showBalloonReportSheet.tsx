/*
 * Opens a sheet with two choices about a letter: report it, or block its writer. Reporting leads
 * to another page, while blocking waits for the server before anything closes.
 */
import { reportRoute } from '../../account/feedback/reportRoute'
import type { Layer } from '../../core/layers'
import { replaceWith } from '../../core/navigation'
import { tr } from '../../core/translations'
import type { HomeBalloonModel } from '../../models/balloon'
import { changeBlocked } from '../../relation/changeBlocked'
import { OptionsFrame } from '../../ui/layers/OptionsFrame'
import { showSheet } from '../../ui/layers/open'
import { failureText } from '../../ui/runAction'
import { showToast } from '../../ui/toast'

/** Reports a letter, or blocks who wrote it. Either closes the letter. */
export const showBalloonReportSheet = ({ balloonId, userId }: HomeBalloonModel, letter: Layer<any>) =>
  showSheet('balloon_report_sheet', (sheet) => {
    const report = () => {
      sheet.close()
      // There is no `letter.close()` here, because the report page takes the letter's place.
      void replaceWith(reportRoute('balloon', balloonId))
    }
    const block = async () => {
      const answer = await changeBlocked(userId, true)
      // On failure both the sheet and the letter stay open, so the person can try again.
      if (!answer.isSuccess) return showToast(failureText(answer, '拉黑失败'))
      sheet.close()
      letter.close()
      showToast(tr('不再为你推荐此人的信件'))
    }
    const options = [
      { label: tr('举报'), onTap: report },
      { label: tr('拉入黑名单'), onTap: block },
    ]
    return <OptionsFrame options={options} onCancel={() => sheet.close()} />
  })
