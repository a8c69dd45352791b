import { find } from '../core/services'
import { text, withDefault } from '../models/Model'
import type { RandomTextScene } from '../models/randomText'
import { EnvDataModel, MineConfigModel, MineInfoModel, MyConfigModel, UserTokenModel } from '../models/session'
import { UserInfoModel } from '../models/user'
import { AppRequest } from '../net/AppRequest'

const LoginType = { phone: 1, onkey: 5, wechat: 6 } as const
export type LoginTypeName = keyof typeof LoginType

export const COUNTRY_CODE = '86'

/** What a login decides anew: it brings back a deleted account. */
export const LOGIN = 'login'

export const fetchAppVersion = () =>
  AppRequest.get('/api/v1/common/version', { as: withDefault(EnvDataModel, EnvDataModel.none) })

/** How long the server refuses to send another code. */
export const RESEND_AFTER_SECONDS = 60

export const sendSmsCode = (phoneNumber: string) =>
  AppRequest.post('/api/v1/user/send_sms', {
    data: { country_code: COUNTRY_CODE, phone_number: phoneNumber },
    countsOnce: true,
    // Who asks again then has waited for the first one in vain.
    isNewAfterMs: RESEND_AFTER_SECONDS * 1000,
  })

interface Credentials {
  identifier: string | null
  verifyCode?: string
  processId?: string
  authcode?: string
}

export const requestLogin = (type: LoginTypeName, { identifier, verifyCode, processId, authcode }: Credentials) =>
  AppRequest.post('/api/v1/user/login', {
    data: {
      login_type: LoginType[type],
      identifier,
      ...(type === 'phone' && { verify_code: verifyCode, country_code: COUNTRY_CODE }),
      ...(type === 'onkey' && { process_id: processId, authcode }),
    },
    // A code is used up even if the answer is lost.
    countsOnce: true,
    replaces: LOGIN,
    as: UserTokenModel,
  })

export const fillUserInfo = (birthday: number, gender: number, nickname: string) =>
  AppRequest.post('/api/v1/user/fill_info', { data: { birthday, gender, nickname }, countsOnce: true })

/** A suggested text, such as a nickname. `subType`: the kind of relation, for the scenes about relations. */
const fetchRandomText = (scene: RandomTextScene, gender = 0, subType?: number) =>
  AppRequest.get('/api/v1/common/random/text', {
    queryParameters: { scene, gender, ...(subType && { sub_type: subType }) },
    as: text,
  })

const MOST_TRIES = 4

/** A suggested text other than `current`, unless the server keeps repeating it. */
export async function fetchOtherText(current: string, ...request: Parameters<typeof fetchRandomText>) {
  let answer = await fetchRandomText(...request)
  for (let tries = 1; tries < MOST_TRIES && answer.data === current; tries++) answer = await fetchRandomText(...request)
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
  const answer = await AppRequest.get('/api/v1/user/detail', {
    queryParameters: { user_id: userId, include_room: includeRoom, include_sound_card: includeSoundCard },
    as: UserInfoModel,
  })
  find('UserStore').takePerson(answer)
  find('FollowStatusStore').take(answer)
  return answer
}

/** The account's own settings. */
export const fetchMyConfig = () => AppRequest.get('/api/v1/user/conf', { as: MyConfigModel })
/** Switches and links for the own pages. */
export const fetchMineConfig = () => AppRequest.get('/api/v1/common/entrance/conf', { as: MineConfigModel })

export async function destroyAccount() {
  const { session } = find('UserStore')
  const answer = await AppRequest.delete('/api/v1/user/destroy', { countsOnce: '注销', replaces: LOGIN })
  if (session && answer.status === 'unclear') session.mayBeDeleted = true
  return answer
}
