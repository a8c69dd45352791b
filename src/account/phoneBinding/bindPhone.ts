import { navigateTo } from '../../core/navigation'
import { find } from '../../core/services'
import { AppRequest } from '../../net/AppRequest'
import { thenRefresh } from '../../net/thenRefresh'
import { whenDone } from '../../net/whenDone'
import { COUNTRY_CODE } from '../accountApi'

/** Binds the number to the account, and shows it at once wherever it stands. */
export function bindPhone(phoneNumber: string, code: string) {
  const request = AppRequest.post('/api/v1/user/phone/bind', {
    data: { country_code: COUNTRY_CODE, phone_number: phoneNumber, verify_code: code },
    countsOnce: '绑手机号',
    replaces: 'phone',
  })
  return whenDone(thenRefresh('settings', request), () => find('UserStore').myConfig.change({ phoneNumber }))
}

/** Binds a number over two pages. Resolves when the person has come back, with a bound number or without. */
export const openPhoneBinding = async () => void (await navigateTo('/phoneNumber', { arguments: 'bind' }))
