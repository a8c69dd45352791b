export interface Size {
  width: number
  height: number
}

export interface Area extends Size {
  x: number
  y: number
}

/**
 * Draws an area of a picture anew. Only what is seen gets into the new file: not the place where the photo was taken.
 * `quality` goes from 1 to 100.
 */
export function drawJpeg(source: CanvasImageSource, from: Area, to: Size, quality: number): Promise<Blob> {
  const canvas = new OffscreenCanvas(Math.max(1, Math.round(to.width)), Math.max(1, Math.round(to.height)))
  const context = canvas.getContext('2d')!
  // JPEG knows no transparency, and would make it black.
  context.fillStyle = '#fff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.imageSmoothingQuality = 'high'
  context.drawImage(source, from.x, from.y, from.width, from.height, 0, 0, canvas.width, canvas.height)
  return canvas.convertToBlob({ type: 'image/jpeg', quality: quality / 100 })
}

/** Longer than that are pictures to read, such as a whole talk in one. */
const LONG = 3
const LONGEST = 10

/** A picture's size in a square of `edge`. Of a long one only the short side has to fit: its words are to be read. */
export function sizeWithin({ width, height }: Size, edge: number): Size {
  const [short, long] = [Math.min(width, height), Math.max(width, height)]
  const scale = Math.min(1, long > LONG * short ? Math.min(edge / short, (LONGEST * edge) / long) : edge / long)
  return { width: width * scale, height: height * scale }
}

/** The whole picture, smaller where it does not fit into a square of `edge`. */
export function shrinkToJpeg(picture: ImageBitmap, edge: number, quality: number): Promise<Blob> {
  const { width, height } = picture
  return drawOnce(picture, { x: 0, y: 0, width, height }, sizeWithin(picture, edge), quality)
}

/** An area of a picture's file, at its full size. */
export const cutJpeg = async (content: Blob, area: Area): Promise<Blob> =>
  drawOnce(await decode(content), area, area, 100)

/** Drawings have no pixels of their own: the page makes them. */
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

// A photo takes 50 MB and more until it is let go.
function drawOnce(picture: ImageBitmap, ...how: [from: Area, to: Size, quality: number]) {
  const jpeg = drawJpeg(picture, ...how)
  picture.close()
  return jpeg
}
