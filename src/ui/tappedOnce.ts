const QUICK_MS = 300
const NEAR = 20

let last = { clientX: 0, clientY: 0, timeStamp: -QUICK_MS }
let isSecond = false

// Heard before any button: a tap on something else in between makes the next one a first one again.
globalThis.addEventListener?.(
  'click',
  ({ clientX, clientY, timeStamp }) => {
    const distance = Math.hypot(clientX - last.clientX, clientY - last.clientY)
    isSecond = timeStamp - last.timeStamp < QUICK_MS && distance < NEAR
    if (!isSecond) last = { clientX, clientY, timeStamp }
  },
  true,
)

/**
 * What a button does that costs something, or gives something away: `onTap={tappedOnce(panel.send)}`. The second tap of
 * a quick finger does nothing, however fast the first was answered.
 */
export const tappedOnce = <R extends (() => unknown) | null>(run: R) =>
  (run && (() => (isSecond ? undefined : run()))) as R
