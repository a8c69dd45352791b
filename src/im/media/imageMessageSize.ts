const MOST = 160
const LEAST = 40
/** What is longer still is cut: it would push the talk off the screen. */
const LONGEST = 240

interface Box {
  width: number
  height: number
}

/** How large a photo stands in a chat. A very long one keeps 40 on its short side, and grows over 160 on the other. */
export function imageMessageSize({ width, height }: Box): Box | null {
  if (width <= 0 || height <= 0) return null // known once it has come
  const ratio = width / height
  const byWidth = (width: number) => ({ width, height: width / ratio })
  const byHeight = (height: number) => ({ width: height * ratio, height })
  let box = { width, height }
  if (box.width > MOST) box = byWidth(MOST)
  if (box.height > MOST) box = byHeight(MOST)
  if (box.width < LEAST) box = byWidth(LEAST)
  if (box.height < LEAST) box = byHeight(LEAST)
  return { width: Math.min(box.width, LONGEST), height: Math.min(box.height, LONGEST) }
}
