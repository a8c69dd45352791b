const MAX = 160
const MIN = 40
/** Longer pictures are cut: they would push the messages off the screen. */
const MAX_LONG_SIDE = 240

interface Box {
  width: number
  height: number
}

/** The size of a photo in a chat. A very long one keeps 40 on its short side, and may exceed 160 on the other. */
export function imageMessageSize({ width, height }: Box): Box | null {
  if (width <= 0 || height <= 0) return null // known once the image has loaded
  const ratio = width / height
  const byWidth = (width: number) => ({ width, height: width / ratio })
  const byHeight = (height: number) => ({ width: height * ratio, height })
  let box = { width, height }
  if (box.width > MAX) box = byWidth(MAX)
  if (box.height > MAX) box = byHeight(MAX)
  if (box.width < MIN) box = byWidth(MIN)
  if (box.height < MIN) box = byHeight(MIN)
  return { width: Math.min(box.width, MAX_LONG_SIDE), height: Math.min(box.height, MAX_LONG_SIDE) }
}
