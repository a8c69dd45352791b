/*
 * Paints the square covers of voice rooms as SVG text, 300 by 300 units. paintCover takes the kind
 * from the name, finds the scene for it and hands it a Brush seeded with the whole name. A scene
 * draws its choices from that brush and stacks its shapes from back to front, as later SVG shapes
 * cover earlier ones. The choices come from one running sequence, so adding, dropping or
 * reordering a draw changes the ones after it.
 */
import { Brush } from './Brush'
import { drawEmblem } from './emblems'
import { glow, gradient, svg, times } from './svg'

// Covers of voice rooms. Their foot lies behind the room's title.

const fill = (colours: readonly string[]) => `${gradient('wall', colours)}<path fill="url(#wall)" d="M0 0h300v300H0z"/>`

/**
 * between gives whole numbers, so the radius is drawn in tenths: size 1.8 draws 10 to 18 and gives
 * 1.0 to 1.8. low is the greatest y that a dot's centre can have.
 */
const dotted = (brush: Brush, count: number, low: number, colours: readonly string[], size: number) =>
  times(
    count,
    () =>
      `<circle cx="${brush.between(8, 292)}" cy="${brush.between(8, low)}" r="${brush.between(10, 10 * size) / 10}" fill="${brush.pick(colours)}"/>`,
  )

/**
 * Nine houses, each 34 wide, stand 36 apart from x = -8 to 314, so the row runs past both edges of
 * the picture.
 */
const houses = (brush: Brush, colour: string) =>
  times(9, (at) => {
    const [x, top] = [at * 36 - 8, brush.between(196, 240)]
    // Each of three floors has a 60% chance of one lit window, in the column at x + 9 or x + 21. A
    // dark floor adds nothing to the path.
    const lit = times(3, (row) =>
      brush.chance(0.6) ? `M${x + 9 + 12 * brush.between(0, 1)} ${top + 12 + row * 16}h6` : '',
    )
    return `<path fill="${colour}" d="M${x} 300V${top}h34v${300 - top}z"/><path stroke="#ffd98a" stroke-width="7" d="M0 0${lit}"/>`
  })

/** A microphone over the roofs of a city at night. */
function radio(brush: Brush) {
  // Sky and glow are picked as a pair so that they match.
  const [sky, light] = brush.pick([
    [['#141240', '#4b3391', '#d76a9c'], '#ff9ec4'],
    [['#0c1f45', '#23609f', '#8ad0cf'], '#a6f0ea'],
    [['#2a1036', '#8c2f6b', '#ffad6b'], '#ffc48a'],
  ] as const)
  return `${fill(sky)}${dotted(brush, 34, 170, ['#fff', '#ffe9b0'], 1.8)}${houses(brush, '#0d0b24')}
${glow('shine', light)}<circle cx="150" cy="118" r="125" fill="url(#shine)"/>
<g fill="none" stroke="#fff" stroke-width="9" stroke-linecap="round"><path d="M104 122a46 46 0 0 0 92 0M150 168v30M124 200h52"/></g>
${gradient('metal', ['#fffaf0', '#ffc27a'])}<rect x="118" y="42" width="64" height="108" rx="32" fill="url(#metal)"/>
<path d="M120 84h26M120 101h26M154 84h26M154 101h26M122 67h20M158 67h20" stroke="#8f4a5a" stroke-width="5" stroke-linecap="round"/>`
}

/** A mirror ball between beams of light. */
function disco(brush: Brush) {
  const beams = times(6, (at) => {
    // The beam's foot, which may lie partly off the picture at the sides; its tip at 150, 84 ends
    // up behind the ball.
    const [x, width] = [at * 62 - 20 + brush.between(-14, 14), brush.between(30, 56)]
    return `<path d="M150 84L${x} 300h${width}z" fill="${brush.pick(['#ff6fb5', '#ffd15c', '#62d8ff', '#b48cff'])}" opacity=".32"/>`
  })
  // Seven tiles 17 apart span 92 to 209, just more than the ball's 93 to 207; the clip path cuts
  // them round.
  const tiles = times(7, (row) =>
    times(7, (at) => {
      const colour = brush.pick(['#fff', '#ffd9ee', '#c9b8ff', '#8f7bf0', '#ffe9b0', '#7fd9ff'])
      return `<rect x="${92 + at * 17}" y="${38 + row * 17}" width="15" height="15" rx="2" fill="${colour}"/>`
    }),
  )
  return `${fill(['#1d0b40', '#5b1c86', '#c4327f'])}${beams}<path stroke="#fff" stroke-width="3" opacity=".7" d="M150 0v40"/>
${glow('shine', '#ffd1f0')}<circle cx="150" cy="97" r="120" fill="url(#shine)" opacity=".7"/>
<clipPath id="ball"><circle cx="150" cy="97" r="57"/></clipPath><g clip-path="url(#ball)"><path fill="#6b57c9" d="M90 38h120v120H90z"/>${tiles}<circle cx="176" cy="126" r="62" fill="#2a0f55" opacity=".28"/></g>
${dotted(brush, 42, 250, ['#ffd15c', '#ff8ac2', '#7fe0ff', '#fff'], 4)}`
}

/** Black and white stones on a wooden board. */
function board(brush: Brush) {
  const lines = times(9, (at) => `M${at * 40 - 10} -20v360M-20 ${at * 40 - 10}h360`)
  // x and y count board lines, not units: stone(4, 5) lands at 150, 190, on a crossing, as the
  // lines use the same at * 40 - 10.
  const stone = (x: number, y: number, isBlack: boolean) =>
    `<g transform="translate(${x * 40 - 10} ${y * 40 - 10})"><ellipse cx="3" cy="6" rx="18" ry="17" fill="#5b2c0c" opacity=".35"/><circle r="17.500" fill="${isBlack ? '#25203a' : '#fffdf7'}"/><ellipse cx="-6" cy="-7" rx="6" ry="4" fill="#fff" opacity="${isBlack ? 0.35 : 1}"/></g>`
  // Five black stones in a diagonal, from 2, 6 to 6, 2. The white ones must keep off these
  // crossings.
  const row = times(5, (at) => stone(at + 2, 6 - at, true))
  const others = [stone(2, 4, false), stone(3, 3, false), stone(4, 5, false), stone(5, 5, false), stone(6, 3, false)]
  return `${fill(
    brush.pick([
      ['#ffd08a', '#e08a45'],
      ['#f7c48a', '#c96f4a'],
    ]),
  )}<g transform="rotate(-9 150 150) translate(0 -16)"><path stroke="#8a4a1c" stroke-width="2.500" opacity=".6" d="${lines}"/>${row}${others.join('')}</g>`
}

/** A cat asleep on the moon. */
function sleep(brush: Brush) {
  const [sky, cat] = brush.pick([
    [['#0d1b3d', '#2f5c86', '#8fc7b8'], '#1b1734'],
    [['#181440', '#4e4596', '#c9a3e0'], '#221338'],
  ] as const)
  // The closed eyes take the moon's colour and come after the cat, or it would hide them.
  return `${fill(sky)}${dotted(brush, 40, 230, ['#fff', '#ffeec2'], 2)}${glow('shine', '#ffeec2')}<circle cx="150" cy="112" r="130" fill="url(#shine)" opacity=".8"/>
<path d="M96 34a88 88 0 1 0 122 104A74 74 0 1 1 96 34z" fill="#ffeec2"/>
<g transform="translate(112 118)" fill="${cat}"><path d="M2 40C2 14 30 2 56 8c20 4 30 18 30 32z"/><path d="M-14 34c-2-12 6-22 17-22l6-9 6 10c8 4 12 12 10 21-3 12-36 12-39 0z"/><path d="M84 38c14 0 18-10 12-18" fill="none" stroke="${cat}" stroke-width="8" stroke-linecap="round"/></g>
<path d="M105 148q4 4 8 0M119 148q4 4 8 0" fill="none" stroke="#ffeec2" stroke-width="2.500" stroke-linecap="round"/>
<g fill="#fff" opacity=".22"><ellipse cx="60" cy="244" rx="90" ry="26"/><ellipse cx="230" cy="256" rx="110" ry="30"/></g>`
}

/** Two cups under a lamp. */
function talk(brush: Brush) {
  const [wall, one, two] = brush.pick([
    [['#3a1740', '#8b3a62', '#e08a5c'], '#ff8f5c', '#7fc9ff'],
    [['#16304a', '#2f6f7a', '#9fc98a'], '#ffd15c', '#ff8fae'],
  ] as const)
  // A side of -1 mirrors the cup about its own x, turning the handle to the left.
  const cup = (x: number, colour: string, side: 1 | -1) =>
    `<g transform="translate(${x} 150) scale(${side} 1)"><path d="M30 14h14a14 14 0 0 1 0 30H28" fill="none" stroke="${colour}" stroke-width="8"/><path d="M-34 0h68v36a22 22 0 0 1-22 22h-24a22 22 0 0 1-22-22z" fill="${colour}"/><path d="M-26 8v26" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".5"/></g>`
  return `${fill(wall)}${glow('shine', '#ffe2a8')}<circle cx="150" cy="70" r="170" fill="url(#shine)" opacity=".75"/>
<path stroke="#2a1030" stroke-width="4" d="M150 0v26"/><path d="M112 62a38 38 0 0 1 76 0z" fill="#fff3d9"/><circle cx="150" cy="64" r="9" fill="#fffbe8"/>
<path d="M0 206h300v94H0z" fill="#2a1030" opacity=".55"/>${cup(100, one, -1)}${cup(200, two, 1)}
<path d="M100 136c-10-12 10-18 0-32M200 136c10-12-10-18 0-32" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".7"/>
<path d="M150 150c-14-10-20-17-20-26 0-6 5-11 11-11 4 0 7 2 9 6 2-4 5-6 9-6 6 0 11 5 11 11 0 9-6 16-20 26z" fill="#ff7fa8"/>`
}

/** By the emblem of what people do in the room. */
const covers: Readonly<Record<string, (brush: Brush) => string>> = {
  mic: radio,
  party: disco,
  pad: board,
  leaf: sleep,
  bubble: talk,
}

/** "mic-12": the cover of a room where people talk into a microphone. */
export function paintCover(name: string): string | null {
  const kind = name.split('-')[0]!
  // Called only to test the name; the drawing is thrown away.
  if (!drawEmblem(kind, '#fff')) return null
  // An emblem without a scene of its own, such as tent, gets the microphone.
  return svg(300, 300, (covers[kind] ?? radio)(new Brush(name)), 2)
}
