import { type Reactive, reactive } from '../../core/reactive'
import { readPicture } from '../../core/readPicture'
import type { DressBubbleConfigModel } from '../../models/dress'
import { parseHexColor } from '../parseHexColor'

/** How a bubble is drawn in CSS; null when it has no picture for this side. */
export function bubbleLook(bubble: DressBubbleConfigModel, isPeer: boolean) {
  const picture = isPeer ? bubble.leftImg : bubble.rightImg
  if (!picture) return null
  const size = sizeOf(picture).value
  const edges = size && edgesOf(bubble, isPeer, size)
  return {
    /** Undefined until the picture has loaded. */
    stretched: edges
      ? {
          color: parseHexColor(bubble.fontColor) ?? undefined,
          border: '0 solid transparent',
          borderImage: `url("${picture}") ${edges.join(' ')} fill / ${edges.map((edge) => `${edge / SCALE}px`).join(' ')}`,
        }
      : undefined,
    corners: cornersOf(bubble, isPeer)
      .filter(([picture]) => picture)
      .map(([picture, corner]) => `url("${picture}") ${corner} / ${CORNER_WIDTH}px no-repeat`)
      .join(),
  }
}

interface Size {
  width: number
  height: number
}

// The pictures are drawn for the densest screens.
const SCALE = 3
const CORNER_WIDTH = 18

const sizes = new Map<string, Reactive<Size | null>>()

/** The size of a picture, once it has loaded: what lies behind its stretched middle is counted from its far edges. */
function sizeOf(picture: string): Reactive<Size | null> {
  const known = sizes.get(picture)
  if (known) return known
  const size = reactive<Size | null>(null)
  void readPicture(picture).then(({ naturalWidth: width, naturalHeight: height }) => (size.value = { width, height }))
  sizes.set(picture, size)
  return size
}

/** The edges of a picture, from the top clockwise, that keep their size while its middle is stretched. */
function edgesOf(bubble: DressBubbleConfigModel, isPeer: boolean, { width, height }: Size): number[] {
  const left = isPeer ? bubble.paddingLeft : bubble.paddingRight
  return [bubble.paddingTop, width - left - bubble.centerWidth, height - bubble.paddingTop - bubble.centerHeight, left]
}

// "Start" is the side of the tail.
const cornersOf = (bubble: DressBubbleConfigModel, isPeer: boolean) =>
  isPeer
    ? [
        [bubble.leftStartTopImg, 'left top'],
        [bubble.leftEndTopImg, 'right top'],
        [bubble.leftStartBottomImg, 'left bottom'],
        [bubble.leftEndBottomImg, 'right bottom'],
      ]
    : [
        [bubble.rightStartTopImg, 'right top'],
        [bubble.rightEndTopImg, 'left top'],
        [bubble.rightStartBottomImg, 'right bottom'],
        [bubble.rightEndBottomImg, 'left bottom'],
      ]
