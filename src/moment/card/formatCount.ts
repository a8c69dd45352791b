/** A number that has room for three digits. */
export const formatCount = (count: number) => (count > 999 ? '999+' : String(count))
