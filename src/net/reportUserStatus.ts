import { findOrNull } from '../core/services'
import { tr } from '../core/translations'
import { ApiResponse } from './ApiResponse'
import { AppRequest } from './AppRequest'
import type { CommonModel } from './CommonModel'

export const UserStatus = { firstReturn: 1, returned: 2, left: 3, ending: 4 } as const

/** Tells the server whether the person uses the app. Does nothing without a login. */
export async function reportUserStatus(action: number): Promise<ApiResponse<CommonModel>> {
  if (!findOrNull('UserStore')?.isLoggedIn) return new ApiResponse({ status: 'success', message: tr('用户未登录') })
  return AppRequest.post('/api/v1/user/status/sync', { data: { action }, outlivesPage: true })
}
