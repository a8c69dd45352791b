/*
 * Checks the reckoning behind the band cards with three plain bands and a simple scale of points,
 * without server or view.
 */
import { expect, test } from 'vitest'
import { bandIndexAt, levelBandLook } from './levelBand'

const BANDS = [
  { minLevel: 0, maxLevel: 3 },
  { minLevel: 4, maxLevel: 6 },
  { minLevel: 7, maxLevel: 9 },
]
/**
 * Level n begins at n * 100 points, and levels above 9 are not known. At level 9 with 900 points
 * the next level gives 0 - 900, which is below 1, so nothing is missing.
 */
const expOf = (level: number) => (level > 9 ? 0 : level * 100)

// Level, points, what the three bands say, what is missing in each, and which one stands open.
test.each([
  [0, 0, 'here locked locked', [100, 400, 700], 0],
  [5, 540, 'reached here locked', [null, 60, 700], 1],
  [6, 600, 'reached reached locked', [null, 100, 700], 1],
  [5, 600, 'reached here locked', [null, null, 700], 1],
  [9, 900, 'reached reached reached', [null, null, null], 2],
])('at level %i with %i points', (intimacyLevel, intimacyVal, states, missing, open) => {
  const looks = BANDS.map((band) => levelBandLook(band, { intimacyLevel, intimacyVal }, expOf))
  expect(looks.map(({ state }) => state).join(' ')).toBe(states)
  expect(looks.map((look) => look.missing?.points ?? null)).toEqual(missing)
  expect(bandIndexAt(BANDS, intimacyLevel)).toBe(open)
})

test('a band whose levels begin at the same points has an empty bar', () => {
  // Both ends lie at 5 points, where a share would divide by zero. The two marks belong to levels
  // 5 and 6.
  const look = levelBandLook({ minLevel: 4, maxLevel: 6 }, { intimacyLevel: 5, intimacyVal: 9 }, () => 5)
  expect([look.fill, ...look.marks]).toEqual([0, 0, 0])
})
