/*
 * Builds the inner SVG markup of landscapes from layers, the far ones first, as each new layer
 * covers the lower part of those before it. The scenes share helpers for sky, peaks, hills, trees,
 * dots and sun, which take their chance values from the brush they are given. Ridges and waves are
 * filled down to 400, the bottom of the sheet. Helpers use fixed ids such as sky and sun, so a
 * scene can use each of these once.
 */
import type { Brush } from './Brush'
import { glow, gradient, times } from './svg'

/** Photos of scenes outdoors. Each fills a sheet of 300 by 400. */
export const outdoors = {
  mountains: (brush: Brush) =>
    `${ground(brush.pick(SKIES))}${sun(brush.between(70, 230), brush.between(100, 140))}
<path fill="#8f97c4" opacity=".6" d="${ridge(brush, 140, 60, 4)}"/><path fill="#626ba0" opacity=".85" d="${ridge(brush, 190, 60, 3)}"/>
${gradient('near', ['#3f4a7d', '#232a4d'])}<path fill="url(#near)" d="${ridge(brush, 245, 55, 3)}"/>
<path fill="#151a33" d="${wave(brush, 350, 14)}"/><defs><path id="pine" d="${PINE}"/></defs><g fill="#151a33">${pines(brush, 12, 358, [20, 55])}</g>`,

  sea(brush: Brush) {
    const x = brush.between(90, 210)
    const boat = brush.between(40, 260)
    const sky = brush.pick(SKIES)
    // The disc of the sun ends at 180 + 17 = 197, just above the water, which covers the lower
    // part of the glow. Glints share the sun's x; their distance grows with the square of the
    // index, from 208 and 209.4 down to 348. They get shorter on the way, and the minimum of 4
    // keeps a negative width out of the path.
    return `${ground(sky)}${sun(x, 180)}
${gradient('water', [sky[1], '#2f5f86', '#122b4a'])}<path fill="url(#water)" d="M0 200h300v200H0z"/>
<path stroke="#fff3d9" stroke-width="3" stroke-linecap="round" opacity=".7" d="${times(11, (at) => {
      const width = brush.between(8, 44) - at * 2
      return `M${x - width / 2 + brush.between(-6, 6)} ${208 + at * at * 1.4}h${Math.max(4, width)}`
    })}"/>
<g transform="translate(${boat} 216)"><path fill="#fff" d="M0-34V-4h-17zM3-28v24h13z"/><path fill="#20304d" d="M-20 0h40l-7 9h-26z"/></g>
<path fill="#0e2340" opacity=".5" d="${wave(brush, 340, 10)}"/><path fill="#0a1a30" opacity=".6" d="${wave(brush, 372, 8)}"/>`
  },

  beach(brush: Brush) {
    const umbrella = (at: number) => {
      // Six places in two rows of three: index 4 gives x = 55 + 95 = 150 and y = 345, before the
      // shift. Columns stay at least 95 - 44 = 51 apart, more than the 40 an umbrella is wide.
      const [x, y] = [55 + (at % 3) * 95 + brush.between(-22, 22), at < 3 ? 262 : 345]
      const colour = brush.pick(['#ff5f57', '#ffb23e', '#3d8bff', '#ff7fb0'])
      return `<g transform="translate(${x} ${y})"><ellipse cx="9" cy="11" rx="20" ry="19" fill="#a8824f" opacity=".45"/><circle r="20" fill="#fff"/>
<path fill="${colour}" d="M0 0L0-20A20 20 0 0 1 17-10zM0 0l17 10A20 20 0 0 1 0 20zM0 0l-17 10A20 20 0 0 1-17-10z"/></g>`
    }
    // Made once and drawn four times at different offsets, so that foam and sand follow the same
    // curve. A new call for each would give edges that don't match.
    const shore = wave(brush, 185, 16)
    return `${ground(['#0b7f9e', '#22b3bd', '#8fe3d4'])}
<path fill="#fff" opacity=".5" d="${shore}" transform="translate(0-16)"/><path fill="#fff" d="${shore}" transform="translate(0-4)"/>
<path fill="#e9cf9f" d="${shore}" transform="translate(0 5)"/><path fill="#f4e0b8" d="${shore}" transform="translate(0 24)"/>
<path stroke="#fff" stroke-width="3" stroke-linecap="round" opacity=".35" d="${times(9, () => `M${brush.between(0, 270)} ${brush.between(15, 135)}q10-6 22 0`)}"/>
${times(6, (at) => (brush.chance(0.6) ? umbrella(at) : ''))}`
  },

  // Each row of trees is followed by a hill in its own colour, which hides the uneven feet.
  forest: (brush: Brush) =>
    `${ground(['#dff0d8', '#9cc9a9', '#4f8a72'])}${sun(brush.between(80, 220), 90, '#fffbe0')}
<defs><path id="pine" d="${PINE}"/></defs><g fill="#86b59a">${pines(brush, 14, 250, [60, 110])}</g><path fill="#86b59a" d="${wave(brush, 245, 10)}"/>
<g fill="#4d8470">${pines(brush, 10, 300, [80, 150])}</g><path fill="#4d8470" d="${wave(brush, 295, 10)}"/>
<g fill="#204a41">${pines(brush, 7, 365, [110, 210])}</g><path fill="#204a41" d="${wave(brush, 355, 8)}"/>`,

  snow(brush: Brush) {
    const x = brush.between(70, 190)
    return `${ground(['#141d40', '#34508a', '#9db9dd'])}${dots(brush, 30, 180, 2)}
<defs><path id="pine" d="${PINE}"/></defs><path fill="#6c8cc0" d="${ridge(brush, 175, 40, 3)}"/>
<g fill="#27406f">${pines(brush, 12, 285, [50, 110])}</g><path fill="#dfeafa" d="${wave(brush, 280, 12)}"/>
${glow('lamp', '#ffc766')}<circle cx="${x + 25}" cy="290" r="70" fill="url(#lamp)"/>
<g transform="translate(${x} 262)"><path fill="#5b3a32" d="M0 0h60v44H0z"/><path fill="#fff" d="M-10 4L30-30 70 4l-6 5L30-18-4 9z"/><path fill="#ffd98a" d="M9 12h16v15H9zM36 12h14v32H36z"/></g>
<path fill="#f4f8ff" d="${wave(brush, 330, 16)}"/>${dots(brush, 40, 395, 4)}`
  },

  moon(brush: Brush) {
    const [x, y] = [brush.between(110, 190), brush.between(120, 160)]
    return `${ground(['#0b1030', '#26306b', '#6d5a9c'])}${dots(brush, 45, 300, 2)}${glow('halo', '#ffe9b8', 0.55)}
<circle cx="${x}" cy="${y}" r="150" fill="url(#halo)"/><circle cx="${x}" cy="${y}" r="52" fill="#ffefcb"/>
<g fill="#eed6a4">${times(5, () => `<circle cx="${x + brush.between(-30, 30)}" cy="${y + brush.between(-30, 30)}" r="${brush.between(4, 10)}"/>`)}</g>
<path fill="#8d7ab8" opacity=".35" d="${wave(brush, 290, 16)}"/><path fill="#3a3568" opacity=".8" d="${wave(brush, 325, 14)}"/>
<path fill="none" stroke="#0a0d22" stroke-width="6" stroke-linecap="round" d="M300 250q-60-6-110 22M235 254q-10-22-30-30M262 251q-4 20-22 34"/>
<path fill="#0a0d22" d="M228 262c-24 0-36-14-34-30-1-11 7-18 17-17l11 4-9 4c3 10 20 12 28 36l16 18-8 4z"/>`
  },
}

/**
 * The sea reads the second colour for the top of its water, so each list needs at least two.
 */
const SKIES = [
  ['#20305f', '#8a6fa8', '#f7a67c', '#ffe0b0'],
  ['#3d6fb4', '#8fc1e8', '#e8f2f5'],
  ['#2b2a55', '#b8567c', '#ff9d6b'],
  ['#4a7f9c', '#b5d8d0', '#fdf0cf'],
] as const

const ground = (colours: readonly string[]) => `${gradient('sky', colours)}<path fill="url(#sky)" d="M0 0h300v400H0z"/>`

/** A line of peaks from side to side, filled down to the ground. */
function ridge(brush: Brush, top: number, height: number, peaks: number) {
  // Half the width of a peak. Three peaks give steps of 50 and points around 25, 75 and so on to
  // 275; each shifts by at most 0.3 of a step, or 15, so the line never runs backwards.
  const step = 150 / peaks
  const points = times(peaks * 2, (at) => {
    // Odd points are peaks, even ones valleys. With top 140 and height 60, peaks lie between 120
    // and 160 and valleys between 180 and 220, so they can't change places.
    const y = top + (at % 2 ? 0 : height) + brush.between(-height / 3, height / 3)
    return `L${Math.round((at + 0.5 + brush.between(-3, 3) / 10) * step)} ${y}`
  })
  return `M0 400V${top + height / 2}${points}L300 ${top + height / 2}V400z`
}

/** Soft hills, or the edge of the water. */
function wave(brush: Brush, top: number, height: number) {
  const [a, b] = [brush.between(-height, height), brush.between(-height, height)]
  // S mirrors the control point before it, so the two curves meet at 150 without a kink.
  return `M0 400V${top}C50 ${top - height + a} 100 ${top + height} 150 ${top + b}S250 ${top - height} 300 ${top + a}V400z`
}

const PINE = 'M0-50l9 17H5l8 16H8l9 17H-17l9-17h-5l8-16h-4z'
const pines = (brush: Brush, count: number, foot: number, size: [number, number]) =>
  times(count, () => {
    // The tree's path is 50 high with its foot at 0, so a size of 110 gives a scale of 2.2 and a
    // tree 110 high. The scene itself has to define the id pine.
    const scale = brush.between(...size) / 50
    return `<use href="#pine" transform="translate(${brush.between(0, 300)} ${foot + brush.between(-8, 8)}) scale(${scale})"/>`
  })

/**
 * A line of no length with round caps paints a dot as wide as the stroke.
 */
const dots = (brush: Brush, count: number, low: number, size: number) =>
  `<path stroke="#fff" stroke-width="${size}" stroke-linecap="round" opacity=".8" d="${times(count, () => `M${brush.between(5, 295)} ${brush.between(5, low)}h0`)}"/>`

const sun = (x: number, y: number, colour = '#fff4d6') =>
  `${glow('sun', colour)}<circle cx="${x}" cy="${y}" r="90" fill="url(#sun)"/><circle cx="${x}" cy="${y}" r="17" fill="#fffaf0"/>`
