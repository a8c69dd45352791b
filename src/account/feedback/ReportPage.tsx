/*
 * Lays out the report form and leaves its state and rules to `ReportController`. A picked reason
 * goes back through `selectReason`, while the text area and the attachment tray are handed the
 * controller's own objects to work on. `submit` then checks and sends what has been gathered.
 */
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { AttachmentTray } from '../../media/AttachmentTray'
import { TextArea } from '../../ui/input/TextArea'
import { Page } from '../../ui/Page'
import { Choice, FormSection, SubmitButton } from './formParts'
import { ReportController } from './ReportController'

export default screen(
  (page: Layer) => new ReportController(page),
  (report) => <ReportPage report={report} />,
)

/**
 * `missing` decides only how the button looks. It can still be tapped while something is missing,
 * because `submit` is what tells the person what that is. The star at the screenshots depends on
 * the type in the link, so it stays the same while the page is open.
 */
const ReportPage = ({ report }: { report: ReportController }) => (
  <Page
    title={tr('举报')}
    foot={
      <SubmitButton isReady={!report.missing.value} onTap={report.submit}>
        {tr('提交举报')}
      </SubmitButton>
    }
  >
    <div class="flex flex-col gap-24 p-20">
      <FormSection title={tr('举报理由')} isRequired>
        <Choice
          choices={report.reasons}
          picked={report.reason.value}
          nameOf={(reason) => reason}
          onPick={report.selectReason}
        />
      </FormSection>
      <FormSection title={tr('上传截图证据，最多可上传9张图片')} isRequired={report.needsEvidence}>
        <AttachmentTray attachments={report.evidence} />
      </FormSection>
      <FormSection title={tr('举报描述')} isRequired>
        <TextArea value={report.description} maxLength={200} placeholder={tr('请详细描述举报原因...')} />
      </FormSection>
    </div>
  </Page>
)
