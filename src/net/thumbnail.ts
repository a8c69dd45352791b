import { ScreenMetrics } from '../core/device'
import { sizeIn, withoutSize, withSize } from '../models/pictureAddress'

/** Asks the object store for a picture no larger than needed. One made of lines is small, and sharp at any size. */
export function thumbnailUrl(url: string, width?: number, height?: number, fit?: Fit): string {
  if (url.endsWith('.svg')) return url
  return withSize(url, {
    width: fit === 'fit-height' ? 0 : snap(width),
    height: fit === 'fit-width' ? 0 : snap(height),
  })
}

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
function snap(size: number | undefined): number {
  if (size === undefined || !Number.isFinite(size)) return 0
  if (size >= ScreenMetrics.width) return Math.ceil(size * 2)
  ladder ??= widthLadder(ScreenMetrics.width)
  return Math.ceil(ladder.find((rung) => rung > size)! * 2)
}

export type Fit = 'cover' | 'contain' | 'fill' | 'fit-width' | 'fit-height'

/** How many pixels a picture may have that is asked for whole. The store takes no larger ones. */
export const WHOLE_PIXELS = 50_000_000
const LEAST_LIMIT = 1_000_000
/** A long picture has several times the pixels of the square that it was asked for. */
const LONG = 16

/**
 * How many pixels the picture at this address may have. One with far more was made to take the memory of whoever sees
 * it: a file of 50 kB can hold gigabytes.
 */
export function mostPixelsAt(address: string): number {
  if (withoutSize(address).endsWith('.svg')) return Number.POSITIVE_INFINITY // drawn in the size of its place
  const { width, height } = sizeIn(address)
  return width || height ? Math.max(LEAST_LIMIT, LONG * (width || height) * (height || width)) : WHOLE_PIXELS
}

/** Whether the first address asks for a larger form of the same picture. Without a size it is the whole one. */
export function isLarger(address: string, other: string): boolean {
  const [size, otherSize] = [address, other].map((one) => {
    const { width, height } = sizeIn(one)
    return Math.max(width, height) || Number.POSITIVE_INFINITY
  })
  return size! > otherSize!
}
