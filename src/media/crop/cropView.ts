import type { Area, Size } from '../../platform/drawJpeg'
import type { FingerStep } from '../../ui/followFingers'

/** What the frame shows: the picture's point in its middle, and how many pixels of the screen one of its pixels takes. */
export interface CropView {
  x: number
  y: number
  scale: number
}

const MOST_ZOOM = 5

const between = (least: number, value: number, most: number) => Math.max(least, Math.min(value, most))

/** The largest frame of this shape that the room holds. */
export function frameIn(room: Size, ratio: number): Size {
  const width = Math.min(room.width, room.height * ratio)
  return { width, height: width / ratio }
}

/** The scale at which the picture just fills the frame. */
export const leastScale = (frame: Size, picture: Size) =>
  Math.max(frame.width / picture.width, frame.height / picture.height)

/** The nearest view in which the picture fills the frame. */
export function filling(view: CropView, frame: Size, picture: Size): CropView {
  const least = leastScale(frame, picture)
  const scale = between(least, view.scale, least * MOST_ZOOM)
  const [halfWidth, halfHeight] = [frame.width / scale / 2, frame.height / scale / 2]
  return {
    x: between(halfWidth, view.x, picture.width - halfWidth),
    y: between(halfHeight, view.y, picture.height - halfHeight),
    scale,
  }
}

/** The picture follows the fingers: the point between them stays there. */
export function moved(view: CropView, { dx, dy, zoom, x, y }: FingerStep): CropView {
  const scale = view.scale * zoom
  return {
    x: view.x + (x - dx) / view.scale - x / scale,
    y: view.y + (y - dy) / view.scale - y / scale,
    scale,
  }
}

/** Part of the way from one view to another. */
export const mixed = (from: CropView, to: CropView, part: number): CropView => ({
  x: from.x + (to.x - from.x) * part,
  y: from.y + (to.y - from.y) * part,
  scale: from.scale + (to.scale - from.scale) * part,
})

export function areaIn(frame: Size, { x, y, scale }: CropView): Area {
  const [width, height] = [frame.width / scale, frame.height / scale]
  return { x: x - width / 2, y: y - height / 2, width, height }
}
