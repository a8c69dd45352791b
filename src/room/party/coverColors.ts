import { logError } from '../../core/log'
import { type ReadonlySignal, reactive } from '../../core/reactive'
import { readPicture } from '../../core/readPicture'
import { mostPixelsAt, thumbnailUrl } from '../../net/thumbnail'

/**
 * The colours for the card of a room with this cover. Null until the cover has loaded, and if it is all grey. Remembered,
 * so that a card that scrolls back into view has its colours at once.
 */
export function coverColors(cover: string): Look {
  const known = looks.get(cover)
  if (known) return known
  const look = reactive<CoverColors | null>(null)
  looks.set(cover, look)
  if (cover) void readCover(cover).then((colors) => (look.value = colors))
  return look
}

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

async function readCover(cover: string): Promise<CoverColors | null> {
  try {
    const address = thumbnailUrl(cover, SAMPLES, SAMPLES)
    const picture = await readPicture(address, 'anonymous')
    if (picture.naturalWidth * picture.naturalHeight > mostPixelsAt(address)) return null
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
 * The lower part of a cover, darkened, fading in from the top, and so blurred that 8 × 8 pixels are enough. Blur and mask
 * in CSS would look the same, but cost time for each card that scrolls by.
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

/** The average colour of a picture, darkened for a card. Black, white and grey pixels do not count. */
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
