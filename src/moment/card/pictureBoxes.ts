import type { MomentImageModel } from '../../models/moment'

/** The size of a picture that is the only one of its moment. */
export function singlePictureBox({ width, height }: MomentImageModel): Box {
  if (width <= 0 || height <= 0) return { width: SHORT, height: SHORT }
  if (width / height > MAX_RATIO) return { width: LONG, height: SHORT }
  if (height / width > MAX_RATIO) return { width: SHORT, height: LONG }
  const scale = LONG / Math.max(width, height)
  return { width: width * scale, height: height * scale }
}

interface Box {
  width: number
  height: number
}

const LONG = 320
const SHORT = 100
/** A single picture whose sides differ more is cut. */
const MAX_RATIO = 3.2

const ROW_HEIGHT = 160
const WIDEST = 220
const NARROWEST = 72

/** The size of one of several pictures, which stand in a row. */
export function rowPictureBox({ width, height }: MomentImageModel): Box {
  if (width <= 0 && height <= 0) return { width: ROW_HEIGHT, height: ROW_HEIGHT }
  const ratio = width / height
  if (ratio > 1.375) return { width: WIDEST, height: ROW_HEIGHT }
  if (ratio < 0.45) return { width: NARROWEST, height: ROW_HEIGHT }
  return { width: ROW_HEIGHT * ratio, height: ROW_HEIGHT }
}
