import type { Area, Size } from '../../platform/drawJpeg'
import { keepInFrame, type PictureView } from '../../ui/picture/pictureView'

const MOST_ZOOM = 5

/** The scale at which the picture just fills the frame. */
export const leastScale = (frame: Size, picture: Size) =>
  Math.max(frame.width / picture.width, frame.height / picture.height)

/** The nearest view in which the picture leaves no gap in the frame. */
export function keepFilled(view: PictureView, frame: Size, picture: Size): PictureView {
  const least = leastScale(frame, picture)
  return keepInFrame(view, frame, picture, least, least * MOST_ZOOM)
}

/** The part of the picture that lies in the frame, in its own pixels. */
export function areaInFrame(frame: Size, { x, y, scale }: PictureView): Area {
  const [width, height] = [frame.width / scale, frame.height / scale]
  return { x: x - width / 2, y: y - height / 2, width, height }
}
