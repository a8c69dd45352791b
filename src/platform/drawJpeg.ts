export interface Size {
  width: number
  height: number
}

export interface Area extends Size {
  x: number
  y: number
}

/**
 * Draws an area of a picture into a new JPEG. Hidden data, such as where the photo was taken, is left out.
 * `quality` goes from 1 to 100.
 */
export function drawJpeg(source: CanvasImageSource, from: Area, to: Size, quality: number): Promise<Blob> {
  const canvas = new OffscreenCanvas(Math.max(1, Math.round(to.width)), Math.max(1, Math.round(to.height)))
  const context = canvas.getContext('2d')!
  // JPEG has no transparency: it would turn black.
  context.fillStyle = '#fff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.imageSmoothingQuality = 'high'
  context.drawImage(source, from.x, from.y, from.width, from.height, 0, 0, canvas.width, canvas.height)
  return canvas.convertToBlob({ type: 'image/jpeg', quality: quality / 100 })
}

/** From this ratio of its sides on a picture counts as long: a screenshot of a whole chat, say. */
const LONG_RATIO = 3
/** Its long side may have this many times the length of `edge`. */
const LONGEST = 10

/** Shrinks a size into a square of `edge`. Of a long picture only the short side has to fit, to keep text readable. */
export function sizeWithin({ width, height }: Size, edge: number): Size {
  const [short, long] = [Math.min(width, height), Math.max(width, height)]
  const scale = Math.min(1, long > LONG_RATIO * short ? Math.min(edge / short, (LONGEST * edge) / long) : edge / long)
  return { width: width * scale, height: height * scale }
}

/** The whole picture, smaller where it does not fit into a square of `edge`. */
export function shrinkToJpeg(picture: ImageBitmap, edge: number, quality: number): Promise<Blob> {
  const { width, height } = picture
  return drawOnce(picture, { x: 0, y: 0, width, height }, sizeWithin(picture, edge), quality)
}

/** Cuts an area out of a picture's file, without shrinking it. */
export const cutJpeg = async (content: Blob, area: Area): Promise<Blob> =>
  drawOnce(await decode(content), area, area, 100)

/** `createImageBitmap` reads no SVG files: those go through an image element. */
async function decode(content: Blob): Promise<ImageBitmap> {
  if (content.type !== 'image/svg+xml') return createImageBitmap(content)
  const image = new Image()
  image.src = URL.createObjectURL(content)
  try {
    await image.decode()
    return await createImageBitmap(image)
  } finally {
    URL.revokeObjectURL(image.src)
  }
}

// Closed at once, since a decoded photo takes 50 MB and more.
function drawOnce(picture: ImageBitmap, ...how: [from: Area, to: Size, quality: number]) {
  const jpeg = drawJpeg(picture, ...how)
  picture.close()
  return jpeg
}
