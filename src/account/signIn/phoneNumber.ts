const DIGITS = 11

/** Pasted numbers may begin with the country code, which stands beside the field: "+86 159 …", "0086159…". */
const withoutCountryCode = (digits: string) => digits.replace(/^(00)?86(?=1\d{10}$)/, '')

export const phoneDigits = (text: string) => withoutCountryCode(text.replace(/\D/g, '')).slice(0, DIGITS)
export const isCompletePhoneNumber = (text: string) => phoneDigits(text).length === DIGITS

/** In groups of 3, 4 and 4. */
export const groupPhoneNumber = (text: string) =>
  phoneDigits(text).replace(/^(\d{3})(\d{0,4})(\d{0,4}).*/, (_, ...groups) =>
    groups.slice(0, 3).filter(Boolean).join(' '),
  )

/** Hides the middle of a number: its owner knows it, and nobody else can read it. */
export const maskPhoneNumber = (phone: string) =>
  phone.length < 8 ? phone : `${phone.slice(0, 3)}****${phone.slice(7)}`
