// What plays when a gift arrives: each scene draws one moment of it, on a sheet of 360 by 780. Runs in a browser.

const WIDTH = 360
const HEIGHT = 780

/** The same scattered numbers for each frame. */
const scatter = (at, salt) => {
  const x = Math.sin(at * 127.1 + salt * 311.7) * 43758.5453
  return x - Math.floor(x)
}
const within = (time, from, to) => Math.min(1, Math.max(0, (time - from) / (to - from)))
const easeOut = (part) => 1 - (1 - part) ** 3
/** Grows a little too far, and comes back. */
const spring = (part) => 1 + 2.7 * (part - 1) ** 3 + 1.7 * (part - 1) ** 2

function put(pen, picture, { x, y, size, turn = 0, opacity = 1 }) {
  if (opacity <= 0 || size <= 0) return
  pen.save()
  pen.globalAlpha = opacity
  pen.translate(x, y)
  pen.rotate(turn)
  pen.drawImage(picture, -size / 2, -size / 2, size, size)
  pen.restore()
}

function glow(pen, { x, y, size, color, opacity }) {
  if (opacity <= 0 || size <= 0) return
  const light = pen.createRadialGradient(x, y, 0, x, y, size)
  light.addColorStop(0, color)
  light.addColorStop(1, `${color}00`)
  pen.save()
  pen.globalAlpha = opacity
  pen.fillStyle = light
  pen.fillRect(x - size, y - size, size * 2, size * 2)
  pen.restore()
}

/** Many of them rise from below, each at its own pace. */
function rise(pen, picture, time, { count, from, to }) {
  for (let at = 0; at < count; at++) {
    const start = scatter(at, 1) * 0.42
    const way = within(time, start, start + 0.55)
    const size = from + (to - from) * scatter(at, 2)
    put(pen, picture, {
      x: WIDTH * (0.06 + 0.88 * scatter(at, 3)) + 16 * Math.sin(6 * way + at),
      y: HEIGHT + size - (HEIGHT * (0.75 + 0.35 * scatter(at, 4)) + size) * easeOut(way),
      size,
      turn: 0.35 * Math.sin(5 * way + at * 2),
      opacity: Math.min(within(way, 0, 0.08), 1 - within(way, 0.72, 1)),
    })
  }
}

/** `time` runs from 0 to 1. */
export const scenes = {
  rose(pen, picture, time) {
    const leaving = 1 - within(time, 0.84, 1)
    glow(pen, { x: 180, y: 350, size: 190 * spring(within(time, 0.12, 0.4)), color: '#ff4f7b', opacity: 0.5 * leaving })
    rise(pen, picture, time, { count: 22, from: 34, to: 74 })
    put(pen, picture, {
      x: 180,
      y: 350 - 60 * within(time, 0.84, 1),
      size: 190 * spring(within(time, 0.12, 0.36)),
      turn: 0.08 * Math.sin(time * 12),
      opacity: leaving,
    })
  },
}
