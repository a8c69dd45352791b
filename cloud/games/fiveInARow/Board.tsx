import { useRef, useState } from 'preact/hooks'
import type { BoardProps } from '../page/showGame'
import { tr } from '../page/tr'
import type { Seat } from '../Rules'
import { type FiveInARow, ownerOf, SIZE, winningLine } from './rules'

const LINES = Array.from({ length: SIZE }, (_, at) => at)
/** The marked points of the board. */
const POINTS = [48, 56, 112, 168, 176]

const placeOf = (field: number) => ({ cx: (field % SIZE) + 0.5, cy: Math.floor(field / SIZE) + 0.5 })

/** Fingers are wider than a field: one aims with the finger down, sees it larger beside it, and plays where it is lifted. */
export function Board({ state, mySeat, play }: BoardProps<FiveInARow, number>) {
  const [aim, setAim] = useState<number | null>(null)
  const [sent, setSent] = useState<number | null>(null)
  const known = state?.stones ?? []
  const isFree = (field: number | null): field is number => field !== null && !known.includes(field)
  // Shown at once; taken back if the cloud refuses it.
  const stones = isFree(sent) ? [...known, sent] : known
  const line = state ? winningLine(state) : []
  const mine = state && mySeat === state.black ? 'black' : 'white'
  // On a slow connection a second stone would wait behind the first, and be played in the next turn.
  const canPlay = play !== null && sent === null

  /** The fingers that may play a stone, and where. Once one has, a thumb that still rests on the board plays none. */
  const fingers = useRef(new Map<number, number | null>())

  function aimAt(event: PointerEvent) {
    const { left, top, width } = (event.currentTarget as Element).getBoundingClientRect()
    const [column, row] = [event.clientX - left, event.clientY - top].map((at) => Math.floor((at / width) * SIZE))
    const isInside = [column!, row!].every((at) => at >= 0 && at < SIZE)
    const field = isInside ? row! * SIZE + column! : null
    fingers.current.set(event.pointerId, field)
    setAim(field)
  }
  async function playFrom({ pointerId }: PointerEvent) {
    const field = fingers.current.get(pointerId) ?? null
    fingers.current.delete(pointerId)
    setAim(null)
    if (!canPlay || !isFree(field)) return
    fingers.current.clear()
    setSent(field)
    await play(field)
    setSent(null)
  }

  return (
    <svg
      class="go"
      viewBox={`0 0 ${SIZE} ${SIZE}`}
      role="img"
      aria-label={`${stones.length}`}
      onPointerDown={(event) => {
        if (!canPlay) return
        event.currentTarget.setPointerCapture(event.pointerId)
        aimAt(event)
      }}
      onPointerMove={(event) => canPlay && fingers.current.has(event.pointerId) && aimAt(event)}
      onPointerUp={playFrom}
      onPointerCancel={({ pointerId }) => {
        fingers.current.delete(pointerId)
        setAim(null)
      }}
    >
      <defs>
        <radialGradient id="black" cx=".35" cy=".3">
          <stop stop-color="#6b6b78" />
          <stop offset="1" stop-color="#15151f" />
        </radialGradient>
        <radialGradient id="white" cx=".35" cy=".3">
          <stop stop-color="#fff" />
          <stop offset="1" stop-color="#cfcbd8" />
        </radialGradient>
      </defs>
      <g id="all">
        <path class="lines" d={LINES.map((at) => `M.5 ${at + 0.5}h${SIZE - 1}M${at + 0.5} .5v${SIZE - 1}`).join('')} />
        {POINTS.map((field) => (
          <circle key={field} class="point" {...placeOf(field)} r=".09" />
        ))}
        {stones.map((field, at) => (
          <circle key={field} class="stone" {...placeOf(field)} r=".45" fill={`url(#${at % 2 ? 'white' : 'black'})`} />
        ))}
        {stones.length > 0 && <circle class="last" {...placeOf(stones.at(-1)!)} r=".13" />}
        {line.map((field) => (
          <circle key={`won-${field}`} class="won" {...placeOf(field)} r=".45" />
        ))}
        {isFree(aim) && (
          <g class="aim">
            <path d={`M0 ${placeOf(aim).cy}h${SIZE}M${placeOf(aim).cx} 0v${SIZE}`} />
            <circle {...placeOf(aim)} r=".45" fill={`url(#${mine})`} />
          </g>
        )}
      </g>
      {aim !== null && <Lens {...placeOf(aim)} />}
    </svg>
  )
}

/** What lies under the finger, above it; near the upper edge beside it. */
function Lens({ cx, cy }: { cx: number; cy: number }) {
  const [x, y] = cy > 4 ? [cx, cy - 4.5] : [cx + (cx < SIZE / 2 ? 5 : -5), cy]
  return (
    <g class="lens" transform={`translate(${x} ${y})`}>
      <clipPath id="lens">
        <circle r="2.2" />
      </clipPath>
      <circle r="2.2" />
      <g clip-path="url(#lens)">
        <use href="#all" transform={`scale(1.7) translate(${-cx} ${-cy})`} />
      </g>
      <circle class="rim" r="2.2" />
    </g>
  )
}

/** What to do now. */
export const hintFor = (state: FiveInARow, seat: Seat) =>
  ownerOf(state, state.stones.length) === seat ? tr(state.black === seat ? '轮到你了 · 黑棋' : '轮到你了 · 白棋') : null

/** Whose stones are black. */
export const Mark = ({ state, seat }: { state: FiveInARow | null; seat: Seat }) =>
  state && <span class={`mark ${ownerOf(state, 0) === seat ? 'black' : 'white'}`} />
