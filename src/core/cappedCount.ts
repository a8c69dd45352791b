/** A count as a short text: "999+" when it is above `most`. */
export const cappedCount = (count: number, most = 99_999_999) =>
  count > most ? `${most}+` : String(Math.max(0, count))
