/** What a page has to draw in time. Later, one sees it stop. */
export const LATE_MS = 32

/**
 * The share of frames that come late, in per cent, and the result of what `inside[run]` does meanwhile. Without it the
 * page is looked at for two seconds.
 */
export const lateFrames = (page, run = '') =>
  page.evaluate(
    async ([run, lateMs]) => {
      const running = run ? globalThis.inside[run]() : new Promise((soon) => setTimeout(soon, 2000))
      let isOver = false
      void running.then(() => {
        isOver = true
      })
      const frames = []
      const nextFrame = () => new Promise(requestAnimationFrame)
      for (let last = await nextFrame(); !isOver; ) {
        const now = await nextFrame()
        frames.push(now - last)
        last = now
      }
      return { result: await running, late: (frames.filter((ms) => ms > lateMs).length / frames.length) * 100 }
    },
    [run, LATE_MS],
  )
