import { find } from '../core/services'
import { text } from '../models/Model'
import type { RandomTextScene } from '../models/randomText'
import { EnvDataModel, MineConfigModel, MineInfoModel, MyConfigModel, UserTokenModel } from '../models/session'
import { UserInfoModel } from '../models/user'
import { AppRequest } from '../net/AppRequest'

export const LoginType = { phone: 1, onkey: 5, wechat: 6 } as const
export type LoginTypeName = keyof typeof LoginType

export const COUNTRY_CODE = '86'

export const fetchAppVersion = () => AppRequest.get('/api/v1/common/version', { as: EnvDataModel })

/** How long the server sends no second code. */
export const RESEND_AFTER_SECONDS = 60

export const sendSmsCode = (phoneNumber: string) =>
  AppRequest.post('/api/v1/user/send_sms', { data: { country_code: COUNTRY_CODE, phone_number: phoneNumber } })

interface Proof {
  identifier: string | null
  verifyCode?: string
  processId?: string
  authcode?: string
}

export const requestLogin = (type: LoginTypeName, { identifier, verifyCode, processId, authcode }: Proof) =>
  AppRequest.post('/api/v1/user/login', {
    data: {
      login_type: LoginType[type],
      identifier,
      ...(type === 'phone' && { verify_code: verifyCode, country_code: COUNTRY_CODE }),
      ...(type === 'onkey' && { process_id: processId, authcode }),
    },
    as: UserTokenModel,
  })

export const fillUserInfo = (birthday: number, gender: number, nickname: string) =>
  AppRequest.post('/api/v1/user/fill_info', { data: { birthday, gender, nickname }, countsOnce: true })

/** `subType` says more about some scenes: what two people want to be to each other. */
export const fetchRandomText = (scene: RandomTextScene, gender = 0, subType?: number) =>
  AppRequest.get('/api/v1/common/random/text', {
    queryParameters: { scene, gender, ...(subType && { sub_type: subType }) },
    as: text,
  })

const DRAWS = 4

/** Draws a text that is another one than what stands there already. */
export async function fetchOtherText(now: string, ...kind: Parameters<typeof fetchRandomText>) {
  let answer = await fetchRandomText(...kind)
  for (let draws = 1; draws < DRAWS && answer.data === now; draws++) answer = await fetchRandomText(...kind)
  return answer
}

export const fetchSelfInfo = (scene = 2) =>
  AppRequest.get('/api/v1/user/self', { queryParameters: { scene }, as: MineInfoModel })

export interface DetailOptions {
  includeRoom?: boolean
  includeSoundCard?: boolean
}

export async function fetchUserDetail(
  userId: number,
  { includeRoom = false, includeSoundCard = false }: DetailOptions = {},
) {
  const hearFollowing = find('FollowStatusStore').listen()
  const answer = await AppRequest.get('/api/v1/user/detail', {
    queryParameters: { user_id: userId, include_room: includeRoom, include_sound_card: includeSoundCard },
    as: UserInfoModel,
  })
  if (answer.data) hearFollowing(answer.data)
  return answer
}

export const fetchMyConfig = () => AppRequest.get('/api/v1/user/conf', { as: MyConfigModel })
export const fetchMineConfig = () => AppRequest.get('/api/v1/common/entrance/conf', { as: MineConfigModel })
export const destroyAccount = () => AppRequest.delete('/api/v1/user/destroy')
