/*
 * Shows the pool table: Cloth lies beneath, and one Painter draws the balls on a canvas above it.
 * While `showsMs` is positive the last shot is played back; afterwards the balls rest, drawn here
 * or, on one's own turn, by Aiming, which shares the painter. Mark shows separately which balls a
 * seat still has to pot.
 */
import { useLayoutEffect, useRef } from 'preact/hooks'
import type { BoardProps } from '../page/showGame'
import type { Seat } from '../Rules'
import { Aiming } from './Aiming'
import { type Aim, EIGHT, type EightBall, FALL, groupOfSeat, SWING } from './balls'
import { Cloth } from './Cloth'
import { newsOf } from './eightBallHints'
import { Painter } from './Painter'
import { eightBall } from './rules'
import { colourOf } from './sphere'

const empty = eightBall.begin(0, '')

export function Board({ state, mySeat, play, showsMs }: BoardProps<EightBall, Aim>) {
  const painter = useRef<Painter>(null)
  const { balls, shot } = state ?? empty
  const isRolling = showsMs > 0
  const news = state && newsOf(state)

  // Without a dependency list this runs after each render. It leaves the canvas to Aiming when
  // there is a `play`, since `showRest` clears everything first and would wipe the guide.
  useLayoutEffect(() => {
    if (!isRolling && !play) painter.current!.showRest(balls, [], null)
  })
  // Ends before the balls at rest are drawn: a late frame would draw over them.
  useLayoutEffect(() => {
    if (!isRolling || !shot) return
    const length = SWING + shot.seconds + FALL
    // Starts in the past by what has been shown already: of 6 seconds with 2000 ms left, playback
    // begins at second 4.
    const start = performance.now() / 1000 - (length - showsMs / 1000)
    let frame = requestAnimationFrame(function show() {
      painter.current!.showShot(shot, balls, performance.now() / 1000 - start)
      frame = requestAnimationFrame(show)
    })
    // `frame` is the latest request, so this stops the loop wherever it is.
    return () => cancelAnimationFrame(frame)
  }, [isRolling, shot?.count])

  return (
    <div class="pool">
      <Cloth />
      <canvas
        ref={(element) => {
          // This callback runs again on later renders; `??=` keeps the first painter, and with it
          // how each ball has rolled so far.
          painter.current ??= element && new Painter(element)
        }}
        role="img"
        aria-label={`${balls.filter(Boolean).length}`}
      />
      {!isRolling && news && (
        <p key={shot?.count} class={`news ${state.winner === null ? '' : 'stays'}`}>
          {news}
        </p>
      )}
      {play ? (
        <Aiming key={`${shot?.count}`} state={state!} mySeat={mySeat!} painter={painter} play={play} />
      ) : (
        <div class="pull is-idle" />
      )}
    </div>
  )
}

const fullBalls = [1, 2, 3, 4, 5, 6, 7]

/** What somebody still has to pot. */
export function Mark({ state, seat }: { state: EightBall | null; seat: Seat }) {
  // Null as long as the seat has no group; then nothing is shown.
  const group = state && groupOfSeat(state, seat)
  if (!group) return null
  const mine = group === 'full' ? fullBalls : fullBalls.map((ball) => ball + EIGHT)
  const left = mine.filter((ball) => state.balls[ball])
  // Once the whole group is potted, the eight alone is left, without the class of the group.
  return (
    <span class={`left ${left.length > 0 ? group : ''}`}>
      {(left.length > 0 ? left : [EIGHT]).map((ball) => (
        <i key={ball} style={{ color: colourOf(ball) }} />
      ))}
    </span>
  )
}
