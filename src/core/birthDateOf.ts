const MOST_YEARS = 150

/** The day of a birthday; null while it is not known, or when nobody alive can have been born then. */
export function birthDateOf(birthday: number): Date | null {
  const date = new Date(birthday)
  const years = new Date().getFullYear() - date.getFullYear()
  return birthday !== 0 && years >= 0 && years < MOST_YEARS ? date : null
}
