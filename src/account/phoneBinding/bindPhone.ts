import { navigateTo } from '../../core/navigation'
import { find } from '../../core/services'
import { AppRequest } from '../../net/AppRequest'
import { COUNTRY_CODE } from '../accountApi'
import { refreshMyConfig } from '../ownUser'

/** Binds the number to the account, and shows it at once wherever it stands. */
export async function bindPhone(phoneNumber: string, code: string) {
  const answer = await AppRequest.post('/api/v1/user/phone/bind', {
    data: { country_code: COUNTRY_CODE, phone_number: phoneNumber, verify_code: code },
    countsOnce: true,
  })
  if (answer.isSuccess) find('UserStore').myConfig.change({ phoneNumber })
  if (answer.status === 'unclear') void refreshMyConfig()
  return answer
}

/** Binds a number over two pages. Resolves when the person has come back, with a bound number or without. */
export const openPhoneBinding = async () => void (await navigateTo('/phoneNumber', { arguments: 'bind' }))
