import { ChatAuth } from '../../models/chatAuth'
import { AppRequest } from '../../net/AppRequest'

/** Whether the person may write to somebody, and send them photos. */
export const fetchChatAuth = (userId: number) =>
  AppRequest.ask('/api/v1/user/chat_auth', { data: { user_id: userId }, as: ChatAuth })
