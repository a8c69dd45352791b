/**
 * Writes a made-up past straight into the tables of a world, so that a measure meets a store that
 * has been lived in. One step makes the people and ties them to the star, then one step for each
 * day adds what everybody did on it. A single counter numbers the records throughout and is saved
 * with each day.
 */
const DAY_MS = 24 * 3600_000
const PEOPLE = 200
const FIRST_ID = 30_000

/** Fills a world with what 200 people leave behind in some days, all friends of `star`. Open it anew afterwards. */
export function liveFor(days, world, star) {
  const looks = { ...world.people.get(star), phone: '', nickname: '梅', isRegistered: true }
  const people = Array.from({ length: PEOPLE }, (_, at) => FIRST_ID + at)
  const now = Date.now()
  let lastId = FIRST_ID + PEOPLE
  const text = '今天的云像一只没睡醒的狗'.repeat(3)
  world.step(() => {
    for (const id of people) {
      world.people.put(id, { ...looks, id })
      world.follows.put([star, id], ++lastId)
      world.circles.put([star, 'following', lastId], id)
    }
  })
  const live = (by, at) => {
    for (let letter = 0; letter < 3; letter++) world.balloonLetters.put(++lastId, { by, text, audio: '', seconds: 0 })
    world.dishes.put(++lastId, { by, left: 'u1f600', right: 'u1f600', day: Math.floor(at / DAY_MS) })
    world.moments.put(++lastId, { id: lastId, by, at, text, pictures: [] })
    world.momentsOf.put([by, lastId], lastId)
    const order = { person: by, diamonds: 60, price: 600, currencyMark: '¥', payer: 1, at, paidAt: at }
    world.orders.put(`order ${++lastId}`, order)
    // The list is built before the ids grow below: after order 30406 it holds the star, people[6]
    // and people[42].
    for (const to of [star, people[lastId % PEOPLE], people[(lastId * 7) % PEOPLE]]) {
      const gift = { from: by, to, giftId: 1 + (to % 3), count: 1, at }
      world.sentGifts.put([by, ++lastId], gift)
      world.receivedGifts.put([to, lastId], gift)
      world.ledger.put([to, lastId], { amount: 1, reason: 'giftReceived', balance: 1, at })
    }
  }
  for (let day = days; day > 0; day--)
    world.step(() => {
      for (const [at, by] of people.entries()) live(by, now - day * DAY_MS + at * 1000)
      // In the same step as the day's records, so that the saved counter matches the ids already
      // taken.
      world.facts.put('lastId', lastId)
    })
}
