import { logError } from '../../core/log'
import { type ReadonlySignal, reactive } from '../../core/reactive'

/** The colour of a room's card, and the address of the blurred picture behind its text. */
interface CoverColors {
  color: string
  haze: string
}

const SAMPLES = 32
const HAZE = 8
/** The part of the cover that lies behind the text. */
const FOOT = 0.31
const DARK = 0.2

type Look = ReadonlySignal<CoverColors | null>
const looks = new Map<string, Look>()

/**
 * Null until the cover has been looked at, and when it has no colour to speak of or can't be had. Each is looked at
 * once: a card that comes back is drawn in its colours at once, not a second time for them.
 */
export function coverColors(cover: string): Look {
  const known = looks.get(cover)
  if (known) return known
  const look = reactive<CoverColors | null>(null)
  looks.set(cover, look)
  if (cover) void readCover(cover).then((colors) => (look.value = colors))
  return look
}

async function readCover(cover: string): Promise<CoverColors | null> {
  try {
    const picture = new Image()
    picture.crossOrigin = 'anonymous' // otherwise nobody may read its pixels
    picture.src = cover
    await picture.decode()
    const color = averageColor(drawn(picture, SAMPLES).getImageData(0, 0, SAMPLES, SAMPLES).data)
    return color === null ? null : { color, haze: hazeOf(picture, color) }
  } catch (error) {
    logError(`Error extracting color from image: ${error}`, 'PartyList')
    return null
  }
}

function drawn(picture: HTMLImageElement, size: number) {
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = size
  const pen = canvas.getContext('2d', { willReadFrequently: true })!
  pen.drawImage(picture, 0, 0, size, size)
  return pen
}

/**
 * The foot of a cover, darker and so blurred that eight pixels each way hold it. It comes out of nothing at its top. A
 * mask in the page would do the same, at a cost for each card that scrolls by.
 */
function hazeOf(picture: HTMLImageElement, color: string): string {
  const { width, height } = picture
  const pen = drawn(picture, HAZE)
  pen.drawImage(picture, 0, height * (1 - FOOT), width, height * FOOT, 0, 0, HAZE, HAZE)
  pen.globalAlpha = 0.74
  pen.fillStyle = color
  pen.fillRect(0, 0, HAZE, HAZE)
  pen.globalAlpha = 1
  pen.globalCompositeOperation = 'destination-in'
  const fade = pen.createLinearGradient(0, 0, 0, HAZE)
  fade.addColorStop(1 / HAZE, 'transparent') // all of the first row: its edge would be seen
  fade.addColorStop(3 / HAZE, '#000')
  pen.fillStyle = fade
  pen.fillRect(0, 0, HAZE, HAZE)
  return pen.canvas.toDataURL()
}

/** The colour that a picture has on the whole, as dark as a card. Black, white and grey have no say. */
export function averageColor(pixels: ArrayLike<number>): string | null {
  const sum = [0, 0, 0]
  let count = 0
  for (let at = 0; at + 3 < pixels.length; at += 4) {
    const color = [pixels[at]!, pixels[at + 1]!, pixels[at + 2]!]
    const [least, most] = [Math.min(...color), Math.max(...color)]
    if (most < 15 || least > 240 || (most - least) / most < 0.2) continue
    for (const part of [0, 1, 2]) sum[part]! += color[part]!
    count++
  }
  if (count === 0) return null
  const average = sum.map((part) => Math.floor(part / count))
  const darker = (DARK * 255) / Math.max(...average)
  return `rgb(${average.map((part) => Math.round(part * darker)).join(' ')})`
}
