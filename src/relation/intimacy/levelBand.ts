import type { LevelIntimacyConfModel } from '../../models/intimacy'
import type { IntimacyModel } from '../../models/user'

/** How a band of levels looks for two people. `expOf` gives the points at which a level begins; 0: not known. */
export function levelBandLook(
  { minLevel, maxLevel }: Pick<LevelIntimacyConfModel, 'minLevel' | 'maxLevel'>,
  { intimacyLevel: level, intimacyVal: points }: Pick<IntimacyModel, 'intimacyLevel' | 'intimacyVal'>,
  expOf: (level: number) => number,
): BandLook {
  const [low, high] = [expOf(minLevel), expOf(Math.max(maxLevel, 1))]
  const share = (exp: number) => (high === low ? 0 : (exp - low) / (high - low))
  const isReached = points >= low
  const inside = Array.from({ length: Math.max(0, maxLevel - minLevel) }, (_, at) => minLevel + 1 + at)
  const toNext = expOf(level + 1) - points
  return {
    isReached,
    fill: within(share(points)),
    marks: inside.map((one) => within(share(expOf(one)), LAST_MARK)),
    state: level !== 0 && level >= maxLevel ? 'reached' : level < minLevel ? 'locked' : 'here',
    missing:
      maxLevel < level
        ? null
        : !isReached
          ? { to: 'band', points: low }
          : toNext >= 1
            ? { to: 'next', points: toNext }
            : null,
  }
}

interface BandLook {
  isReached: boolean
  /** How much of the bar is filled, and where its levels stand: from 0 to 1. */
  fill: number
  marks: readonly number[]
  state: 'reached' | 'locked' | 'here'
  /** `next`: points that are missing to the next level. `band`: points at which this band begins. */
  missing: { to: 'next' | 'band'; points: number } | null
}

// The last mark stays inside the bar.
const LAST_MARK = 0.978

const within = (value: number, most = 1) => Math.min(most, Math.max(0, value))

/** The index of the band that holds this level. */
export const bandIndexAt = (bands: readonly Pick<LevelIntimacyConfModel, 'minLevel'>[], level: number) => {
  const ahead = bands.findIndex(({ minLevel }) => minLevel > level)
  return Math.max(0, ahead < 0 ? bands.length - 1 : ahead - 1)
}
