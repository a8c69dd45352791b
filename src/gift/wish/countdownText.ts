import { trCount } from '../../core/translations'

const UNITS = [
  [86_400, '#天后结束助力'],
  [3600, '#小时后结束助力'],
  [60, '#分钟后结束助力'],
  [1, '#秒后结束助力'],
] as const

/** How long others can still help, in its largest unit. */
export function countdownText(seconds: number): string {
  const [size, text] = UNITS.find(([size]) => seconds >= size) ?? UNITS.at(-1)!
  return trCount(text, Math.floor(seconds / size))
}
