/*
 * Holds what is written on the page for a new moment and sends it. `submit` is the publishing
 * function while there is text and null otherwise, so a view can use it directly as its tap
 * handler. Publishing hands the pictures to the submission, which turns them into addresses for
 * `createMoment`; only an answer leads on to closing the page. Going back runs through `leave`,
 * which first tries to stop a sending.
 */
import { maybeShowRatingPrompt } from '../../account/rating/ratingPrompts'
import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { computed, reactive } from '../../core/reactive'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { Attachments, chooseImages } from '../../media/Attachments'
import { MomentImageModel } from '../../models/moment'
import { closeWhenDone } from '../../net/closeWhenDone'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import { Submission } from '../../ui/Submission'
import { showToast } from '../../ui/toast'
import { momentActions } from '../MomentActions'
import { createMoment } from '../momentApi'

/** In characters, as the server counts. */
export const LONGEST_MOMENT = 1500

const askToLose = () => showConfirmDialog('publish_moment_back_alert', { title: tr('确定放弃发布吗？') })

/** The page to write a moment, with pictures. */
export class PublishMomentController extends Controller {
  readonly text = reactive('')
  readonly pictures = this.own(new Attachments(chooseImages({ maxPixelSize: 1080, imageQuality: 100 })))
  private readonly submission = this.own(new Submission(tr('发布失败：')))
  /** Null until something is written. */
  readonly submit = computed(() => (this.text.value.trim() ? this.publish : null))

  constructor(private page: Layer) {
    super()
    // The fields are set before this body runs, and `leave` is an arrow function, so it can be
    // handed over without binding.
    page.onBack = this.leave
    page.askToLose = askToLose
    trackEvent('moment_submit_page', { enter_type: page.parameters.scene ?? '' })
  }

  leave = async () => {
    // Something was being sent: going back ends that and leaves the page open with its text.
    if (this.submission.cancel()) return
    // The text is not trimmed here, so even one of spaces is asked about, while an empty one
    // closes at once.
    if (!this.text.peek() || (await askToLose())) this.page.close()
  }

  private publish = async () => {
    trackEvent('moment_submit')
    const pictures = this.pictures.items.peek()
    const answer = await this.submission.send(
      pictures.map(({ thumbnail }) => thumbnail!),
      (urls, signal) => {
        // Pairs by position: the second address gets the size of `pictures[1]`. Hence the list is
        // read once, before the sending.
        const images = urls.map((url, at) => MomentImageModel.of({ url, ...pictures[at]!.size }))
        return closeWhenDone(this.page, createMoment(this.text.peek().trim(), images, signal))
      },
    )
    if (!answer) return
    trackEvent('moment_submit_success')
    momentActions().tellPublished()
    this.page.close()
    showToast(tr('发布成功'))
    void maybeShowRatingPrompt('发布动态')
  }
}
