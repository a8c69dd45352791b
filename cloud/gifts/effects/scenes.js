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

/** Runs for each of many things; `progress` goes from 0 to 1, and `any(salt)` is a random number of its own. */
function each(count, time, { spread, lasts }, run) {
  for (let at = 0; at < count; at++) {
    const any = (salt) => scatter(at, salt)
    const start = any(1) * spread
    const progress = within(time, start, start + lasts)
    if (progress > 0 && progress < 1) run(progress, any, at)
  }
}

/** The opacity at a moment: they fade in quickly and out slowly. */
const seen = (progress) => Math.min(within(progress, 0, 0.08), 1 - within(progress, 0.72, 1))

/** Many of them rise from below, each at its own pace. */
const rise = (pen, picture, time, { count, from, to }) =>
  each(count, time, { spread: 0.42, lasts: 0.55 }, (progress, any, at) => {
    const size = from + (to - from) * any(2)
    put(pen, picture, {
      x: WIDTH * (0.06 + 0.88 * any(3)) + 16 * Math.sin(6 * progress + at),
      y: HEIGHT + size - (HEIGHT * (0.75 + 0.35 * any(4)) + size) * easeOut(progress),
      size,
      turn: 0.35 * Math.sin(5 * progress + at * 2),
      opacity: seen(progress),
    })
  })

const HEART = 'M0 9C-8 3-11-1-11-5a5.5 5.5 0 0 1 11-2A5.5 5.5 0 0 1 11-5C11-1 8 3 0 9z'
const STAR = 'M0-10Q1.5-1.5 10 0 1.5 1.5 0 10-1.5 1.5-10 0-1.5-1.5 0-10z'

/** A small shape, 20 wide before it is scaled. */
function stamp(pen, shape, { x, y, size, turn = 0, color, opacity }) {
  pen.save()
  pen.globalAlpha = opacity
  pen.translate(x, y)
  pen.rotate(turn)
  pen.scale(size / 20, size / 20)
  pen.fillStyle = color
  pen.fill(new Path2D(shape))
  pen.restore()
}

/** They fly out from a point, slow down and fall a little. */
const burst = (pen, shape, time, { x, y, count, reach, colors, size = 32, spread = 0.1, lasts = 0.6 }) =>
  each(count, time, { spread, lasts }, (progress, any, at) => {
    const angle = any(2) * 2 * Math.PI
    const far = reach * (0.35 + 0.65 * any(3)) * easeOut(progress)
    stamp(pen, shape, {
      x: x + far * Math.cos(angle),
      y: y + far * Math.sin(angle) + 70 * progress * progress,
      size: size * (0.5 + any(4)),
      turn: (any(5) - 0.5) * 2 + progress,
      color: colors[at % colors.length],
      opacity: seen(progress),
    })
  })

const GOLD = ['#ffe27a', '#fff6cf', '#ffb52e']
const PINK = ['#ff4f7b', '#ff8fb3', '#ffc2d6']

/** The picture of a gift appears in a glow, turns a little, and fades out. */
function present(pen, picture, time, { light, colors, shape, size = 200 }) {
  const leaving = 1 - within(time, 0.84, 1)
  const grown = spring(within(time, 0, 0.26))
  glow(pen, { x: 180, y: 350, size: 180 * grown, color: light, opacity: 0.55 * leaving })
  burst(pen, shape, within(time, 0.12, 1), { x: 180, y: 350, count: 26, reach: 300, colors, spread: 0.3 })
  put(pen, picture, {
    x: 180,
    y: 350 - 60 * (1 - leaving),
    size: size * grown,
    turn: 0.07 * Math.sin(time * 12),
    opacity: leaving,
  })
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

  /** For gifts without a video of their own. */
  hearts(pen, _, time) {
    glow(pen, { x: 180, y: 380, size: 200, color: '#ff4f7b', opacity: 0.45 * Math.sin(Math.PI * time) })
    each(30, time, { spread: 0.45, lasts: 0.5 }, (progress, any, at) =>
      stamp(pen, HEART, {
        x: 180 + (any(3) - 0.5) * 330 * Math.sqrt(progress),
        y: 660 - 620 * (0.6 + 0.4 * any(4)) * easeOut(progress),
        size: 22 + 46 * any(2),
        turn: 0.4 * Math.sin(6 * progress + at),
        color: PINK[at % PINK.length],
        opacity: seen(progress),
      }),
    )
  },

  ring: (pen, picture, time) =>
    present(pen, picture, time, { light: '#8fdcff', shape: STAR, colors: ['#ffffff', '#bfe9ff', '#ffe27a'] }),

  crown: (pen, picture, time) => present(pen, picture, time, { light: '#ffc83d', shape: STAR, colors: GOLD }),

  castle: (pen, picture, time) => {
    for (const [at, x, y] of [
      [0.3, 90, 190],
      [0.42, 280, 150],
      [0.54, 180, 90],
    ]) {
      const colors = at === 0.42 ? GOLD : PINK
      burst(pen, STAR, within(time, at, at + 0.42), { x, y, count: 18, reach: 130, colors, size: 26, lasts: 0.85 })
    }
    const leaving = 1 - within(time, 0.86, 1)
    glow(pen, { x: 180, y: 480, size: 250, color: '#b79cff', opacity: 0.5 * leaving * within(time, 0, 0.3) })
    const size = 330 * (0.6 + 0.4 * spring(within(time, 0, 0.34)))
    put(pen, picture, { x: 180, y: 480, size, opacity: leaving * within(time, 0, 0.12) })
  },

  car(pen, picture, time) {
    // It comes in, slows down to wave, and drives off.
    const progress = time < 0.5 ? 0.5 * easeOut(time * 2) : 0.5 + 0.5 * (time * 2 - 1) ** 3
    const x = 510 - 660 * progress
    each(16, time, { spread: 0.6, lasts: 0.35 }, (part, any) => {
      pen.globalAlpha = 0.5 * seen(part)
      pen.fillStyle = '#ffffff'
      pen.fillRect(-120 + 620 * part, 330 + 190 * any(2), 50 + 60 * any(3), 3)
      pen.globalAlpha = 1
    })
    each(18, time, { spread: 0.6, lasts: 0.35 }, (part, any, at) =>
      stamp(pen, HEART, {
        x: 590 - 660 * Math.max(0, progress - 0.2 * part) + 40 * part,
        y: 440 - 130 * part * (0.5 + any(2)),
        size: 14 + 22 * any(3),
        color: PINK[at % PINK.length],
        opacity: seen(part),
      }),
    )
    put(pen, picture, { x, y: 430 + 4 * Math.sin(time * 60), size: 240, turn: -0.05 * Math.sin(Math.PI * time) })
  },

  rocket(pen, picture, time) {
    const start = within(time, 0.22, 0.9)
    const y = 560 - 860 * start ** 2.4
    const shake = time < 0.3 ? 3 * Math.sin(time * 150) : 0
    glow(pen, { x: 180, y: y + 150, size: 150, color: '#ff9a1f', opacity: 0.8 * within(time, 0.05, 0.25) })
    each(34, time, { spread: 0.62, lasts: 0.34 }, (progress, any, at) =>
      stamp(pen, STAR, {
        x: 180 + (any(2) - 0.5) * 230 * progress,
        y: 560 - 860 * within(time - 0.34 * progress, 0.22, 0.9) ** 2.4 + 130 + 110 * progress,
        size: 14 + 26 * any(3),
        turn: any(4) * 3,
        color: GOLD[at % GOLD.length],
        opacity: seen(progress),
      }),
    )
    // The picture leans to the right; here it flies straight up.
    put(pen, picture, { x: 180 + shake, y, size: 250, turn: -0.61, opacity: within(time, 0, 0.08) })
  },
}
