import { clamp } from '../../core/clamp'
import type { Size } from '../../platform/drawJpeg'
import type { FingerStep } from './followFingers'

/** What a frame shows: the picture's point in its middle, and how many pixels of the screen one of its pixels takes. */
export type PictureView = {
  x: number
  y: number
  scale: number
}

/** The largest size with this ratio of width to height that fits into `available`. */
export function fitInside(available: Size, ratio: number): Size {
  const width = Math.min(available.width, available.height * ratio)
  return { width, height: width / ratio }
}

/** The nearest view that leaves no gap in the frame. A picture that is smaller than the frame lies in its middle. */
export function keepInFrame(
  view: PictureView,
  frame: Size,
  picture: Size,
  minScale: number,
  maxScale: number,
): PictureView {
  const scale = clamp(view.scale, minScale, maxScale)
  const along = (at: number, frameSide: number, side: number) => {
    const edge = Math.min(frameSide / scale, side) / 2
    return clamp(at, edge, side - edge)
  }
  return {
    x: along(view.x, frame.width, picture.width),
    y: along(view.y, frame.height, picture.height),
    scale,
  }
}

/** The view after a step of the fingers: the point of the picture between them stays there. */
export function followStep(view: PictureView, { dx, dy, zoom, x, y }: FingerStep): PictureView {
  const scale = view.scale * zoom
  return {
    x: view.x + (x - dx) / view.scale - x / scale,
    y: view.y + (y - dy) / view.scale - y / scale,
    scale,
  }
}

/** A view between two others: `from` at 0, `to` at 1. */
export const interpolate = (from: PictureView, to: PictureView, part: number): PictureView => ({
  x: from.x + (to.x - from.x) * part,
  y: from.y + (to.y - from.y) * part,
  scale: from.scale + (to.scale - from.scale) * part,
})
