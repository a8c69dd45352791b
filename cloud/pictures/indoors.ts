/*
 * Builds the inner SVG markup of small scenes. Each method lets the brush pick colours, places and
 * sizes, and sets them into mostly fixed paths; the surrounding svg element is left to the caller.
 * SVG paints later elements over earlier ones, so each string runs from back to front and its
 * order matters. Gradients, patterns and clip paths are found by id, such as wall or out, so an id
 * has to stay unique within a picture.
 */
import type { Brush } from './Brush'
import { glow, gradient, times } from './svg'

/**
 * Covers the whole sheet, so it has to come first in a scene. The rest parameter lets a picked
 * pair be spread into it.
 */
const wall = (...colours: string[]) => `${gradient('wall', colours)}<path fill="url(#wall)" d="M0 0h300v400H0z"/>`

const WARM = [
  ['#f6d8b8', '#e9b48c'],
  ['#cfe0d6', '#9fbfae'],
  ['#d9d3ec', '#a99fca'],
  ['#f7cfc8', '#e59c98'],
] as const

const SPINES = ['#e2574c', '#f2a541', '#f7e1b5', '#3b7a78', '#29335c', '#8ab6a9', '#c86b85', '#f4f1ea']

/** Photos of scenes indoors and in town. Each fills a sheet of 300 by 400. */
export const indoors = {
  city(brush: Brush) {
    // The tile of 18 by 24 repeats on the grid of the sheet, not from the corner of each house, so
    // windows line up along a row and a house's edge may cut through them.
    const facade = (id: string, colour: string, cells: string) =>
      `<pattern id="${id}" width="18" height="24" patternUnits="userSpaceOnUse"><path fill="${colour}" d="M0 0h18v24H0z"/><path fill="#ffd27a" d="${cells}"/></pattern>`
    const houses = (count: number, tallest: number, facades: string[]) =>
      times(count, (at) => {
        const [width, height] = [300 / count, brush.between(70, tallest)]
        // With eight houses the width is 37.5: house 1 starts at 38, is 38 - 3 = 35 wide and ends
        // at 73, and house 2 starts at 75. The height follows a written minus sign, so it must not
        // be negative.
        return `<path fill="url(#${brush.pick(facades)})" d="M${Math.round(at * width)} 345v-${height}h${Math.round(width) - 3}v${height}z"/>`
      })
    const light = () =>
      `<circle cx="${brush.between(0, 300)}" cy="${brush.between(350, 395)}" r="${brush.between(6, 18)}" fill="${brush.pick(['#ff6b6b', '#ffb84d', '#5fd4ff', '#ff8fd0'])}"/>`
    // The faint back row comes first and may be the taller one. At most 250 high from a base at
    // 345, it ends at 95, just below the moon, whose lower edge is at 70 + 16 = 86.
    return `${wall('#0a1233', '#3b2a6b', '#c2557a')}${facade('a', '#15173a', 'M3 4h4v6H3zM11 4h4v6h-4zM3 16h4v6H3z')}${facade('b', '#1b1c45', 'M3 4h4v6H3zM11 16h4v6h-4z')}${facade('c', '#0f1130', 'M11 4h4v6h-4z')}
<circle cx="${brush.between(50, 250)}" cy="70" r="16" fill="#ffeccc"/><g opacity=".45">${houses(8, 250, ['a', 'b'])}</g>${houses(6, 190, ['a', 'b', 'c'])}
<path fill="#0b0d22" d="M0 345h300v55H0z"/><g opacity=".45">${times(11, light)}</g>`
  },

  cat(brush: Brush) {
    const [fur, dark, belly] = brush.pick([
      ['#e9964a', '#c9702a', '#fbe3c6'],
      ['#4a4d5c', '#33353f', '#f3f0ea'],
      ['#f2ece2', '#d8c6ae', '#ffffff'],
      ['#9a9aa6', '#74747f', '#eceaf0'],
    ])
    const sky = brush.pick([
      ['#7fb8e6', '#dff0fb'],
      ['#f4a27c', '#ffe2b8'],
      ['#26305f', '#7d6aa8'],
    ])
    // The sill comes before the tail, which hangs over it, and the body after the tail, whose root
    // it hides. Two panes of 99 leave a bar of the white frame between 145 and 155.
    return `${wall(...brush.pick(WARM))}${gradient('out', sky)}<path fill="#fff" d="M36 30h228v262H36z"/>
<path fill="url(#out)" d="M46 40h99v242H46zM155 40h99v242h-99z"/><path fill="#fff" opacity=".5" d="M60 90q14-20 30-4 20-6 22 12H58zM176 150q14-20 30-4 20-6 22 12h-54z"/>
<path fill="#fffaf2" d="M20 292h260v18H20z"/><path fill="#000" opacity=".12" d="M20 310h260v10H20z"/>
<path fill="none" stroke="${dark}" stroke-width="15" stroke-linecap="round" d="M188 282q44 6 34 46t10 44"/>
<path fill="${fur}" d="M98 294q-10-96 52-96t52 96z"/><path fill="${belly}" d="M128 294q-6-66 22-66t22 66z"/>
<path fill="${fur}" d="M104 176l-2-52 30 20h36l30-20-2 52q0 44-46 44t-46-44z"/><path fill="${dark}" d="M109 147v-14l13 10zM191 147v-14l-13 10zM145 144h10l-5 16zM131 145h7l-2 11zM162 145h7l-5 11z"/>
<g fill="none" stroke="#33261e" stroke-width="3" stroke-linecap="round"><path d="M120 180q8 8 16 0M164 180q8 8 16 0M150 194q-2 9-10 7M150 194q2 9 10 7"/><path stroke-width="1.5" d="M112 194l-26-4M112 200l-25 4M188 194l26-4M188 200l25 4"/></g>
<path fill="#e88a8a" d="M144 189h12l-6 7z"/><path stroke="${belly}" stroke-width="15" stroke-linecap="round" d="M127 288h11M162 288h11"/>`
  },

  coffee(brush: Brush) {
    const [wood, line] = brush.pick([
      ['#8a5a3c', '#74482e'],
      ['#c99a6b', '#b58558'],
      ['#3d3a44', '#302d36'],
    ])
    const cup = brush.pick(['#fff', '#f4c95d', '#6fa8a0', '#e98b7a'])
    // Strokes of the grain are 40 long and start at 260 at most, so they end within the sheet. The
    // group turns around 150 205, the centre of the cup, so the cup stays in place while handle,
    // spoon and shadow swing around it. The handle starts at 212 and the cup, drawn later, reaches
    // 150 + 71 = 221, which hides the joint.
    return `<path fill="${wood}" d="M0 0h300v400H0z"/><path stroke="${line}" stroke-width="3" fill="none" d="${times(6, (at) => `M0 ${at * 75 + 20}h300`)}${times(14, () => `M${brush.between(0, 260)} ${brush.between(0, 400)}q20 4 40 0`)}"/>
${glow('light', '#fff', 0.35)}<circle cx="60" cy="60" r="200" fill="url(#light)"/><g transform="rotate(${brush.between(-40, 40)} 150 205)">
<circle cx="158" cy="216" r="106" opacity=".25"/><circle cx="150" cy="205" r="104" fill="#f7f3ec"/><circle cx="150" cy="205" r="82" fill="#e7e0d4"/>
<rect x="212" y="192" width="54" height="24" rx="12" fill="none" stroke="${cup}" stroke-width="10"/><circle cx="150" cy="205" r="71" fill="${cup}"/><circle cx="150" cy="205" r="61" fill="#6b3f22"/><circle cx="150" cy="205" r="56" fill="#b67a45"/>
<path fill="#fbeedb" d="M150 246q-44-28-36-54 10-20 36 0 26-20 36 0 8 26-36 54z"/><path fill="none" stroke="#b67a45" stroke-width="4" d="M150 234q-30-20-26-36M150 234q30-20 26-36M150 222q-16-12-14-22M150 222q16-12 14-22"/>
<path stroke="#d5d1c9" stroke-width="6" stroke-linecap="round" d="M84 302l76 22"/><ellipse cx="76" cy="299" rx="19" ry="11" fill="#e4e1da" transform="rotate(16 76 299)"/></g>
<g transform="translate(${brush.between(200, 250)} ${brush.between(40, 70)})"><circle cx="4" cy="5" r="30" opacity=".25"/><circle r="30" fill="#d99a52"/><path stroke="#5b3218" stroke-width="8" stroke-linecap="round" d="M-12-8h0M10-12h0M2 6h0M-14 12h0M15 8h0"/></g>`
  },

  books(brush: Brush) {
    // Books stand on a board whose top is at y and are at most 96 high. Shelves are 120 apart, so
    // the board above ends at y - 108 and its shadow at y - 101, clear of the books.
    const shelf = (y: number) => {
      let x = 26
      let [books, bands] = ['', '']
      // The widths decide how many books fit. The last one starts before 230 and is at most 29
      // wide, so it ends before 259, while the board goes on to 286.
      while (x < 230) {
        const [width, height] = [brush.between(15, 29), brush.between(66, 96)]
        books += `<path fill="${brush.pick(SPINES)}" d="M${x} ${y}v-${height}h${width}v${height}z"/>`
        // Bands are collected apart from the books, so that one faint path can draw them over the
        // finished spines, together with the shadow under the board.
        bands += `M${x} ${y - height + 12}h${width}v5h-${width}z`
        x += width + 1
      }
      return `${books}<path opacity=".15" d="${bands}M14 ${y + 12}h272v7H14z"/><path fill="#7a4c31" d="M14 ${y}h272v12H14z"/>`
    }
    return `${wall(...brush.pick(WARM))}${shelf(130)}${shelf(250)}${shelf(370)}${glow('lamp', '#fff1c9', 0.7)}<circle cx="262" cy="60" r="130" fill="url(#lamp)"/>
<path fill="#d9805f" d="M240 222h34l-5 28h-24z"/><path fill="#3f8f6b" d="M257 222q-28-8-26-38 22 6 26 38 0-40 14-52 14 22-14 52 6-24 27-26 0 22-27 26z"/>`
  },

  flowers(brush: Brush) {
    const petals = brush.pick([
      ['#ff7f8f', '#ffd166'],
      ['#fff', '#ffc83d'],
      ['#ffb23e', '#7a4a21'],
      ['#b38cff', '#fff0a8'],
    ])
    const flower = (at: number) => {
      // Flowers are 40 apart and shift by 10 at most, so neighbours keep at least 20 between them.
      // The size comes out between 0.8 and 1.2.
      const [x, y, size] = [70 + at * 40 + brush.between(-10, 10), brush.between(75, 165), brush.between(8, 12) / 10]
      // All stems end at 150 290, in the neck of the vase. Transforms apply from right to left:
      // the bloom is scaled and turned around its own centre, and only then moved.
      return `<path fill="none" stroke="#3f8058" stroke-width="5" d="M${x} ${y}Q${x} 230 150 290"/><use href="#f" transform="translate(${x} ${y}) rotate(${brush.between(0, 70)}) scale(${size})"/>`
    }
    return `${wall(...brush.pick(WARM))}<path fill="#fff" opacity=".28" d="M0 60L150 0h90L0 130zM0 180L300 30v60L0 260z"/><path fill="#fbf3e6" d="M0 330h300v70H0z"/><ellipse cx="165" cy="366" rx="70" ry="11" opacity=".15"/>
<defs><g id="f"><g fill="${petals[0]}">${times(8, (at) => `<ellipse cy="-20" rx="9" ry="17" transform="rotate(${at * 45})"/>`)}</g><circle r="11" fill="${petals[1]}"/></g></defs>
${times(5, flower)}<path fill="#4f9a6c" d="M150 262q-60-4-74-46 52 0 74 46 20-44 72-42-14 40-72 42z"/>
<path fill="#e8f4f6" opacity=".8" d="M116 246h68q-4 26 10 52 14 70-44 70t-44-70q14-26 10-52z"/><path fill="#8fc7d1" opacity=".6" d="M104 302h92q12 66-46 66t-46-66z"/>`
  },

  train(brush: Brush) {
    const [sky, far, near] = brush.pick([
      [['#7fc0ea', '#e6f5f7'], '#8fc08a', '#5d9a5c'],
      [['#f28f6b', '#ffe0ac'], '#a8628a', '#5e3a6b'],
      [['#9fb6c9', '#dfe6ea'], '#7e96a0', '#4e6570'],
    ])
    // The clip path cuts the landscape to the window, so the hills may run past it: the far ones
    // go down to 280 or more, and the window ends at 36 + 232 = 268. Curtains, table and cup
    // follow outside the group and stay whole.
    return `${wall('#3a2f3d', '#241d2a')}${gradient('out', sky)}<clipPath id="w"><rect x="30" y="36" width="240" height="232" rx="34"/></clipPath>
<rect x="20" y="26" width="260" height="252" rx="42" fill="#d8cdbf"/><g clip-path="url(#w)"><path fill="url(#out)" d="M0 0h300v300H0z"/><circle cx="${brush.between(90, 220)}" cy="100" r="19" fill="#fff8e0"/>
<path fill="${far}" d="M0 190q60-${brush.between(30, 70)} 130-10t170-${brush.between(10, 40)}v140H0z"/><path fill="${near}" d="M0 232q90-36 160-10t140-8v80H0z"/>
<path stroke="#2b2430" stroke-width="4" d="M${brush.between(70, 130)} 60v210m-16-196h32"/><path stroke="#2b2430" stroke-width="1.5" fill="none" d="M0 70q100 26 300-8"/><path fill="#fff" opacity=".14" d="M60 280L190 20h44L104 280z"/></g>
<path fill="${brush.pick(['#b5485a', '#3f6f8f', '#c98a3d'])}" d="M0 0h62q-6 130-34 290H0zM300 0h-62q6 130 34 290h28z"/><path fill="#8d6a4d" d="M0 318h300v82H0z"/><path fill="#a98261" d="M0 318h300v12H0z"/>
<path fill="none" stroke="#f6f1e8" stroke-width="6" d="M176 312h12q10 0 10 12t-14 12h-8"/><path fill="#f6f1e8" d="M124 298h54v34q0 18-27 18t-27-18z"/><path fill="none" stroke="#fff" stroke-width="4" stroke-linecap="round" opacity=".5" d="M142 288q-8-10 0-18t0-18M160 288q-8-10 0-18t0-18"/>`
  },

  vinyl(brush: Brush) {
    const label = brush.pick(['#ff7300', '#ff6fad', '#559cff', '#57c29a', '#f5c542'])
    // The seven grooves have radii from 44 to 92, between the label at 34 and the edge of the
    // record at 98.
    return `${wall(
      ...brush.pick([
        ['#2c2438', '#17131f'],
        ['#7d4f36', '#573322'],
        ['#d8cbb8', '#b9a78f'],
      ]),
    )}<rect x="26" y="66" width="248" height="276" rx="18" opacity=".3"/><rect x="22" y="58" width="248" height="276" rx="18" fill="#efe7da"/>
<circle cx="134" cy="190" r="104" fill="#d3c8b8"/><circle cx="134" cy="190" r="98" fill="#16141c"/><g fill="none" stroke="#34303f" stroke-width="1.5">${times(7, (at) => `<circle cx="134" cy="190" r="${44 + at * 8}"/>`)}</g>
<path fill="#fff" opacity=".13" d="M134 190L70 116a98 98 0 0 1 40-21zM134 190l64 74a98 98 0 0 1-40 21z"/><circle cx="134" cy="190" r="34" fill="${label}"/><path fill="#fff" opacity=".6" d="M112 178h44v4h-44zM118 199h32v3h-32z"/><circle cx="134" cy="190" r="5" fill="#efe7da"/>
<path fill="none" stroke="#8f8a94" stroke-width="7" stroke-linejoin="round" d="M246 92v${brush.between(100, 130)}l-52 34"/><circle cx="246" cy="92" r="17" fill="#4b4753"/><circle cx="246" cy="92" r="7" fill="#c9c4ce"/><path fill="#4b4753" d="M184 248l16-12 8 12-16 12z"/>
<circle cx="52" cy="308" r="11" fill="${label}"/><circle cx="84" cy="308" r="7" fill="#4b4753"/>`
  },
}
