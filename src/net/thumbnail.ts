import { ScreenMetrics } from '../core/device'

/** The widths that pictures are asked for: near sizes share one cached file. */
function widthLadder(screenWidth: number): number[] {
  const ladder = [screenWidth]
  let factor = 0.8
  while (ladder[0]! >= 10) {
    const next = ladder[0]! * factor
    ladder.unshift(next < 10 ? Math.ceil(next) : Math.ceil(next / 10) * 10)
    if (factor > 0.1) factor -= 0.1
  }
  return ladder
}

let ladder: number[] | null = null

/** The next larger width, doubled for dense screens. */
function snap(size: number | undefined): number | '' {
  if (size === undefined || !Number.isFinite(size)) return ''
  if (size >= ScreenMetrics.width) return Math.ceil(size * 2)
  ladder ??= widthLadder(ScreenMetrics.width)
  return Math.ceil(ladder.find((rung) => rung > size)! * 2)
}

export type Fit = 'cover' | 'contain' | 'fill' | 'fit-width' | 'fit-height'

/** Asks the object store for a picture no larger than needed. One made of lines is small, and sharp at any size. */
export function thumbnailUrl(url: string, width?: number, height?: number, fit?: Fit): string {
  if (url.endsWith('.svg')) return url
  const wide = fit === 'fit-height' ? '' : snap(width)
  const high = fit === 'fit-width' ? '' : snap(height)
  return `${url}?imageMogr2/thumbnail/${wide}x${high}`
}

const SIZE = /\?imageMogr2\/thumbnail\/(\d*)x(\d*)$/

/** The picture that an address of any size belongs to. */
export const pictureOf = (address: string) => address.replace(SIZE, '')

const WHOLE_PIXELS = 50_000_000
const LEAST_LIMIT = 1_000_000
/** A long picture has several times the pixels of the square that it was asked for. */
const LONG = 16

/**
 * How many pixels the picture at this address may have. One with far more was made to take the memory of whoever sees
 * it: a file of 50 kB can hold gigabytes.
 */
export function mostPixelsAt(address: string): number {
  if (pictureOf(address).endsWith('.svg')) return Number.POSITIVE_INFINITY // drawn in the size of its place
  const [, width, height] = SIZE.exec(address) ?? []
  const [wide, high] = [Number(width), Number(height)]
  return wide || high ? Math.max(LEAST_LIMIT, LONG * (wide || high) * (high || wide)) : WHOLE_PIXELS
}

/** Whether the first address asks for a larger form of the same picture. Without a size it is the whole one. */
export function isLarger(address: string, other: string): boolean {
  const [size, otherSize] = [address, other].map((one) => {
    const [, width, height] = SIZE.exec(one) ?? []
    return Math.max(Number(width), Number(height)) || Number.POSITIVE_INFINITY
  })
  return size! > otherSize!
}
