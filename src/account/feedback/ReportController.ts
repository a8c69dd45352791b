import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { logError } from '../../core/log'
import { computed, reactive } from '../../core/reactive'
import { tr } from '../../core/translations'
import { Attachments, chooseImages } from '../../media/Attachments'
import { closeWhenDone } from '../../net/closeWhenDone'
import { showToast } from '../../ui/toast'
import { uploadThenSubmit } from '../../ui/uploadThenSubmit'
import { postReport } from './feedbackApi'
import { ReportType } from './reportRoute'

export class ReportController extends Controller {
  /** The server is sent the position of the chosen one, from 1: keep their order. */
  readonly reasons = [
    tr('政治相关'),
    tr('色情低俗'),
    tr('暴力血腥'),
    tr('广告营销'),
    tr('恶意诈骗'),
    tr('不文明语言'),
    tr('其他原因'),
  ]
  readonly reason = reactive<string | null>(null)
  readonly description = reactive('')
  readonly evidence = this.own(new Attachments(chooseImages({ maxPixelSize: 1080, imageQuality: 70 })))
  private readonly reported = reportedIn(this.page.parameters)
  readonly needsEvidence = this.reported.type === ReportType.user || this.reported.type === ReportType.room
  /** What has to be done first, in words for the person. Null: the report can be sent. */
  readonly missing = computed(() => {
    if (!this.reason.value) return tr('请选择举报理由')
    if (!this.description.value.trim()) return tr('请输入举报描述')
    return this.needsEvidence && this.evidence.items.value.length === 0 ? tr('请上传截图证据') : null
  })

  constructor(private page: Layer) {
    super()
  }

  selectReason = (reason: string) => {
    this.reason.value = reason
  }

  submit = async () => {
    const missing = this.missing.peek()
    if (missing) return showToast(missing)
    const answer = await uploadThenSubmit(this, {
      files: this.evidence.files(),
      submit: (pictures) =>
        closeWhenDone(
          this.page,
          postReport({
            ...this.reported,
            reason: this.reasons.indexOf(this.reason.peek()!) + 1,
            content: this.description.peek().trim(),
            pictures,
          }),
        ),
    })
    if (!answer) return
    this.page.close()
    showToast(tr('举报成功'))
  }
}

/** What is reported. A link that does not say it still opens the page, so that the report gets through. */
function reportedIn({ type, id }: Layer['parameters']) {
  const known = Object.values(ReportType).find((value) => String(value) === type)
  if (known) return { type: known, id: id === undefined ? 0 : parseId(id) }
  logError(`举报页路由参数异常：type=${type}`)
  return { type: ReportType.user, id: 0 }
}

const parseId = (text: string) => (/^\d+$/.test(text) ? Number(text) : null)
