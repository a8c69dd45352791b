/** How many there are, in the room that there is: "999+" beyond the most that is told. */
export const cappedCount = (count: number, most = 99_999_999) =>
  count > most ? `${most}+` : String(Math.max(0, count))
