import { logError } from '../../core/log'

/** The colour of a room's card, and its cover so blurred that eight pixels each way hold it. */
export interface CoverColors {
  color: string
  blurred: string
}

const SAMPLES = 32
const BLURRED = 8
const DARK = 0.2

const looks = new Map<string, Promise<CoverColors | null>>()

/** Null: the cover has no colour to speak of, or can't be had. Each cover is looked at once. */
export function coverColors(cover: string): Promise<CoverColors | null> {
  if (!cover) return Promise.resolve(null)
  const look = looks.get(cover) ?? readCover(cover)
  looks.set(cover, look)
  return look
}

async function readCover(cover: string): Promise<CoverColors | null> {
  try {
    const picture = new Image()
    picture.crossOrigin = 'anonymous' // otherwise nobody may read its pixels
    picture.src = cover
    await picture.decode()
    const color = averageColor(drawn(picture, SAMPLES).getImageData(0, 0, SAMPLES, SAMPLES).data)
    return color === null ? null : { color, blurred: drawn(picture, BLURRED).canvas.toDataURL() }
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
