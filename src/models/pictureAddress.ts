// The size in which a picture is asked for stands behind its address: `….webp?imageMogr2/thumbnail/160x160`. The app
// writes it, and the object store reads it.

/** In pixels; 0 where the other side decides. */
export interface PictureSize {
  width: number
  height: number
}

const SIZE = /\?imageMogr2\/thumbnail\/(\d*)x(\d*)$/

export const withSize = (address: string, { width, height }: PictureSize) =>
  `${address}?imageMogr2/thumbnail/${width || ''}x${height || ''}`

/** An address that names none asks for the whole picture. */
export function sizeIn(address: string): PictureSize {
  const [, width, height] = SIZE.exec(address) ?? []
  return { width: Number(width ?? 0), height: Number(height ?? 0) }
}

export const withoutSize = (address: string) => address.replace(SIZE, '')
