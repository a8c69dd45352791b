import { tr } from '../core/translations'

const UNITS = [
  [1440, '天'],
  [60, '小时'],
  [1, '分钟'],
] as const

/** How long something lasts: "1天3小时", or spaced "1 天3 小时". A part that is zero is left out. */
export function formatDurationMinutes(minutes: number, isSpaced = false): string {
  const space = isSpaced ? ' ' : ''
  let rest = minutes
  const parts = UNITS.flatMap(([size, unit]) => {
    const count = Math.floor(rest / size)
    rest %= size
    return count > 0 ? `${count}${space}${tr(unit)}` : []
  })
  return parts.join('') || `0${space}${tr('分钟')}`
}
