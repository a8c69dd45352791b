import type { Size } from '../../platform/drawJpeg'
import type { FingerStep } from './followFingers'

/** What a frame shows: the picture's point in its middle, and how many pixels of the screen one of its pixels takes. */
export type PictureView = {
  x: number
  y: number
  scale: number
}

export const between = (least: number, value: number, most: number) => Math.max(least, Math.min(value, most))

/** The largest size of this shape that the room holds. */
export function largestIn(room: Size, ratio: number): Size {
  const width = Math.min(room.width, room.height * ratio)
  return { width, height: width / ratio }
}

/** The nearest allowed view. A picture that is smaller than the frame lies in its middle. */
export function kept(view: PictureView, frame: Size, picture: Size, least: number, most: number): PictureView {
  const scale = between(least, view.scale, most)
  const along = (at: number, frameSide: number, side: number) => {
    const edge = Math.min(frameSide / scale, side) / 2
    return between(edge, at, side - edge)
  }
  return {
    x: along(view.x, frame.width, picture.width),
    y: along(view.y, frame.height, picture.height),
    scale,
  }
}

/** The picture follows the fingers: the point between them stays there. */
export function moved(view: PictureView, { dx, dy, zoom, x, y }: FingerStep): PictureView {
  const scale = view.scale * zoom
  return {
    x: view.x + (x - dx) / view.scale - x / scale,
    y: view.y + (y - dy) / view.scale - y / scale,
    scale,
  }
}

/** Part of the way from one view to another. */
export const mixed = (from: PictureView, to: PictureView, part: number): PictureView => ({
  x: from.x + (to.x - from.x) * part,
  y: from.y + (to.y - from.y) * part,
  scale: from.scale + (to.scale - from.scale) * part,
})
