import { AppRequest } from '../net/AppRequest'

const BLACK = '/api/v1/relation/black'

export const setUserBlocked = (userId: number, isBlocked: boolean) =>
  isBlocked
    ? AppRequest.post(BLACK, { data: { user_id: userId } })
    : AppRequest.delete(BLACK, { queryParameters: { user_id: userId } })
