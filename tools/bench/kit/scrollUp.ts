/** Pixels a second: a thumb that reads. */
const PACE = 1500
const LATE_MS = 32

const nextFrame = () => new Promise<number>(requestAnimationFrame)

/** Moves a list up for a while: the share of late frames in per cent, and how often a row moved otherwise. */
export async function scrollUp(ms: number) {
  const area = [...document.querySelectorAll<HTMLElement>('.scroll-area:has(.list-rows)')].at(-1)!
  const top = () => area.getBoundingClientRect().top
  let [late, frames, jumps] = [0, 0, 0]
  const begin = await nextFrame()
  for (let last = begin; last - begin < ms; frames++) {
    const rows = [...area.querySelectorAll<HTMLElement>('.list-row')]
    const row = rows.find((one) => one.getBoundingClientRect().top > top() + 100)
    const before = row?.getBoundingClientRect().top ?? 0
    const from = area.scrollTop
    area.scrollTop -= (PACE * 16) / 1000
    const scrolled = from - area.scrollTop
    const now = await nextFrame()
    // A list that makes up for what came in above may take back this script's own step, and no more than that.
    const moved = (row?.getBoundingClientRect().top ?? 0) - before
    if (row?.isConnected && (moved < -2 || moved > scrolled + 2)) jumps++
    if (now - last > LATE_MS) late++
    last = now
  }
  return { late: (late / frames) * 100, jumps }
}
