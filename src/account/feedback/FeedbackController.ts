/*
 * Holds the state of the feedback form and sends it. Opening the page loads the topics, and the
 * person's choice, text and files gather in reactive fields until `submit` uploads the files and
 * posts everything together. The page closes only after an answer has come back.
 */
import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { computed, reactive } from '../../core/reactive'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { Attachments } from '../../media/Attachments'
import { pickMedia } from '../../media/pickImages'
import type { FeedbackModel } from '../../models/feedback'
import { closeWhenDone } from '../../net/closeWhenDone'
import { loadable } from '../../net/loadable'
import { showToast } from '../../ui/toast'
import { uploadThenSubmit } from '../../ui/uploadThenSubmit'
import { fetchFeedbackOptions, postFeedback } from './feedbackApi'

export class FeedbackController extends Controller {
  /** The topics to choose from. */
  readonly options = this.own(
    loadable(fetchFeedbackOptions, {
      // Picks the first topic beforehand. An empty list leaves null, which `submit` sends as id 0.
      onFirst: (options) => void (this.option.value = options[0] ?? null),
    }),
  )
  readonly option = reactive<FeedbackModel | null>(null)
  readonly text = reactive('')
  readonly attachments = this.own(new Attachments(pickMedia))
  /** What has to be done first, in words for the person. Null: it can be sent. */
  readonly missing = computed(() => (this.text.value.trim() ? null : tr('请添加文字描述~')))

  constructor(private page: Layer) {
    super()
    trackEvent('user_feedback_page_show')
    void this.options.load()
  }

  selectOption = (option: FeedbackModel) => {
    this.option.value = option
  }

  submit = async () => {
    // Text of nothing but spaces counts as missing: the person gets a hint, and nothing is tracked
    // or uploaded.
    const missing = this.missing.peek()
    if (missing) return showToast(missing)
    trackEvent('user_feedback_submit')
    const answer = await uploadThenSubmit(this, {
      files: this.attachments.files(),
      submit: (media) =>
        closeWhenDone(
          this.page,
          postFeedback({ optionId: this.option.peek()?.id ?? 0, content: this.text.peek().trim(), media }),
        ),
    })
    // Without an answer the page stays open, with text, topic and files as they were.
    if (!answer) return
    this.page.close()
    showToast(tr('反馈成功'))
  }
}
