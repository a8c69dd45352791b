/** The same things in random order. */
export const shuffled = <T>(things: readonly T[], random = Math.random): T[] =>
  things
    .map((thing) => ({ thing, place: random() }))
    .sort((one, other) => one.place - other.place)
    .map(({ thing }) => thing)
