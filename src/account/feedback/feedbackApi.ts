import { FeedbackModel } from '../../models/feedback'
import { AppRequest } from '../../net/AppRequest'

interface Report {
  /** One of `ReportType`. */
  type: number
  /** Of what is reported; null when the link named none. */
  id: number | null
  /** The number of the reason, from 1. */
  reason: number
  content: string
  pictures: readonly string[]
}

export const postReport = ({ type, id, reason, content, pictures }: Report) =>
  AppRequest.post('/api/v1/common/report', {
    data: { type: reason, content, scene_type: type, scene_id: id, pic_list: pictures },
    countsOnce: '举报TA',
  })

export const fetchFeedbackOptions = () => AppRequest.getList('/api/v1/common/feedback/options', { as: FeedbackModel })

interface Feedback {
  optionId: number
  content: string
  media: readonly string[]
}

export const postFeedback = ({ optionId, content, media }: Feedback) =>
  AppRequest.post('/api/v1/common/feedback', {
    data: { content, option_id: optionId, media_list: media },
    countsOnce: '提反馈',
  })
