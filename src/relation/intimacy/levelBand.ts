import type { LevelIntimacyConfModel } from '../../models/intimacy'
import type { IntimacyModel } from '../../models/user'

interface BandLook {
  isReached: boolean
  /** How much of the bar is filled, and where its levels stand: from 0 to 1. */
  fill: number
  marks: readonly number[]
  state: 'reached' | 'locked' | 'here'
  /** Points until the next level, or until the first of a band that is still ahead. */
  missing: { to: 'next' | 'band'; points: number } | null
}

// The last mark stays inside the bar.
const LAST_MARK = 0.978

const within = (value: number, most = 1) => Math.min(most, Math.max(0, value))

/** What one band of levels says to two people. `expOf`: where a level begins, 0 for one that is not known. */
export function levelBand(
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

/** The band that two people of this level stand in. */
export const bandAt = (bands: readonly Pick<LevelIntimacyConfModel, 'minLevel'>[], level: number) => {
  const ahead = bands.findIndex(({ minLevel }) => minLevel > level)
  return Math.max(0, ahead < 0 ? bands.length - 1 : ahead - 1)
}
