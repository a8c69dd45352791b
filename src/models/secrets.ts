const KEYS = [
  'access_token',
  'refresh_token',
  'im_token',
  'token',
  'secret_id',
  'secret_key',
  'password',
  'verify_code',
  'authcode',
  // Phone numbers, and what a login sends instead of one.
  'identifier',
  'phone',
  'phone_number',
  // Whoever opens this link can act as the person.
  'h5_certify_url',
]
const PATTERN = new RegExp(`^(${KEYS.join('|').replaceAll('_', '[-_]')})$`, 'i')

/** Whether a value under this key shows as a mask: in printed records, in the log and in crash reports. */
export const isSecret = (key: string) => PATTERN.test(key)

export const MASK = '***'
