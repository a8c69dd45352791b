import { FeedbackModel } from '../../models/feedback'
import { AppRequest } from '../../net/AppRequest'

/** What can be reported, and its number for the server. */
export const ReportType = { user: 1, room: 2, photo: 3, moment: 4, comment: 5, balloon: 6 } as const
export type ReportTypeName = keyof typeof ReportType

interface Report {
  type: ReportTypeName
  /** Of what is reported; null when the link named none. */
  id: number | null
  /** The number of the reason, from 1. */
  reason: number
  content: string
  pictures: readonly string[]
}

export const postReport = ({ type, id, reason, content, pictures }: Report) =>
  AppRequest.post('/api/v1/common/report', {
    data: { type: reason, content, scene_type: ReportType[type], scene_id: id, pic_list: pictures },
  })

export const fetchFeedbackOptions = () => AppRequest.getList('/api/v1/common/feedback/options', { as: FeedbackModel })

interface Feedback {
  optionId: number
  content: string
  media: readonly string[]
}

export const postFeedback = ({ optionId, content, media }: Feedback) =>
  AppRequest.post('/api/v1/common/feedback', { data: { content, option_id: optionId, media_list: media } })
