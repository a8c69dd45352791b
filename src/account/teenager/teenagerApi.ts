import { AppRequest } from '../../net/AppRequest'
import { textMd5 } from '../../net/textMd5'

/** Switches the child lock on or off. The password is sent as a digest only. */
export const setTeenMode = (isOn: boolean, password: string) =>
  AppRequest.post('/api/v1/user/teen_mode', {
    data: { action_type: isOn ? 1 : 0, password: textMd5(password) },
    countsOnce: '切换青少年模式',
    replaces: 'teen mode',
  })
