const DIGITS = 11

export const digitsOf = (text: string) => text.replace(/\D/g, '').slice(0, DIGITS)
export const isWholeNumber = (text: string) => digitsOf(text).length === DIGITS

/** In groups of 3, 4 and 4. */
export const groupPhoneNumber = (text: string) =>
  digitsOf(text).replace(/^(\d{3})(\d{0,4})(\d{0,4}).*/, (_, ...groups) => groups.slice(0, 3).filter(Boolean).join(' '))

/** Shows whose number it is, and keeps it from who looks over the shoulder. */
export const maskPhoneNumber = (phone: string) =>
  phone.length < 8 ? phone : `${phone.slice(0, 3)}****${phone.slice(7)}`
