/*
 * Draws the feedback form over a controller that is made for each opened page. The topics load
 * first; then the form and its submit button appear. Choices and text go straight into the
 * controller's reactive fields, and what these hold decides which tips are shown and whether the
 * button looks ready.
 */
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { AttachmentTray } from '../../media/AttachmentTray'
import type { FeedbackModel } from '../../models/feedback'
import { TextArea } from '../../ui/input/TextArea'
import { LoadableView } from '../../ui/LoadableView'
import { Page } from '../../ui/Page'
import { FeedbackController } from './FeedbackController'
import { Choice, SubmitButton } from './formParts'

export default screen(
  (page: Layer) => new FeedbackController(page),
  (feedback) => <FeedbackPage feedback={feedback} />,
)

/**
 * The foot waits for the topics as the form does, so nothing can be sent before there is a topic
 * to choose.
 */
const FeedbackPage = ({ feedback }: { feedback: FeedbackController }) => (
  <Page
    title={tr('功能许愿和反馈')}
    foot={
      feedback.options.value && (
        <SubmitButton isReady={!feedback.missing.value} onTap={feedback.submit}>
          {tr('提交')}
        </SubmitButton>
      )
    }
  >
    <LoadableView of={feedback.options}>
      {(topics) => <FeedbackForm feedback={feedback} topics={topics} />}
    </LoadableView>
  </Page>
)

/**
 * The tips belong to the picked topic and change with it; with none picked, the paragraph is
 * empty.
 */
const FeedbackForm = ({ feedback, topics }: { feedback: FeedbackController; topics: readonly FeedbackModel[] }) => (
  <div class="flex flex-col gap-12 p-20">
    <Choice
      choices={topics}
      picked={feedback.option.value}
      nameOf={(topic) => topic.name}
      onPick={feedback.selectOption}
      class="h-40"
    />
    <p class="mt-20 text-12 font-semibold text-white/60">{feedback.option.value?.tips}</p>
    <TextArea
      value={feedback.text}
      maxLength={500}
      placeholder={tr('建议根据上述提示进行反馈哦～')}
      class="rounded-20 bg-field p-16 text-16 [&_textarea]:placeholder:text-14"
    />
    <AttachmentTray attachments={feedback.attachments} />
  </div>
)
