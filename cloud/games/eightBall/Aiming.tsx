import type { RefObject } from 'preact'
import { useLayoutEffect, useRef, useState } from 'preact/hooks'
import { tr } from '../page/tr'
import type { Seat } from '../Rules'
import { type Aim, type EightBall, groupOfSeat, isFreeSpot, targetsOf, WHITE } from './balls'
import { firstContact } from './firstContact'
import { type Painter, RAIL } from './Painter'
import { type Spot, WIDTH } from './roll'

/** One's own turn: a finger on the table turns the cue or moves the free white ball, one below it pulls and lets go. */
export function Aiming({ state, mySeat, painter, play }: Props) {
  const targets = targetsOf(state, mySeat)
  const [from, setFrom] = useState<Spot | null>(null)
  const white = from ?? state.balls[WHITE]!
  const [angle, setAngle] = useState(() => {
    const near = targets.map((ball) => state.balls[ball]!)
    return angleTo(
      white,
      near.reduce((best, ball) => (distance(white, ball) < distance(white, best) ? ball : best)),
    )
  })
  const [strength, setStrength] = useState(0)
  const [isSent, setSent] = useState(false)
  const finger = useRef<Finger | null>(null)
  /** The finger that pulls, and where it began. */
  const pull = useRef<{ id: number; x: number; y: number } | null>(null)

  const balls = [white, ...state.balls.slice(1)]
  useLayoutEffect(() => {
    const contact = firstContact(balls, white, angle)
    const isAllowed = contact.ball === null || state.shot === null || targets.includes(contact.ball)
    painter.current!.showRest(balls, isSent || !groupOfSeat(state, mySeat) ? [] : targets, {
      angle,
      strength,
      contact,
      isAllowed,
      isFree: state.isFree,
    })
  })

  function spotOf(event: PointerEvent): Spot {
    const { left, top, width } = (event.currentTarget as Element).getBoundingClientRect()
    const scale = (WIDTH + 2 * RAIL) / width
    return { x: (event.clientX - left) * scale - RAIL, y: (event.clientY - top) * scale - RAIL }
  }
  function touch(event: PointerEvent) {
    if (finger.current?.hasMoved && !event.isPrimary) return // as below: only a thumb that rests gives way
    ;(event.currentTarget as Element).setPointerCapture(event.pointerId)
    const first = spotOf(event)
    const isWhite = state.isFree && distance(first, white) < GRASP
    const grip = isWhite ? { x: white.x - first.x, y: white.y - first.y } : null
    finger.current = { id: event.pointerId, first, last: first, grip, hasMoved: false }
  }
  function move(event: PointerEvent) {
    const held = finger.current
    if (held?.id !== event.pointerId || isSent) return
    const [spot, before] = [spotOf(event), held.last]
    held.hasMoved ||= distance(spot, held.first) > TAP
    if (!held.hasMoved) return
    held.last = spot
    if (held.grip) {
      const moved = { x: spot.x + held.grip.x, y: spot.y + held.grip.y }
      if (isFreeSpot(balls, moved)) setFrom(moved)
      return
    }
    // A slow finger turns the cue less, for exact aiming.
    const gear = Math.max(0.2, Math.min(distance(spot, before) / 1.2, 1))
    const turn = angleTo(white, spot) - angleTo(white, before)
    setAngle(angle + Math.atan2(Math.sin(turn), Math.cos(turn)) * gear)
  }
  function lift(event: PointerEvent) {
    const held = finger.current
    if (held?.id !== event.pointerId) return
    finger.current = null
    if (!held.hasMoved && distance(held.first, white) > 1.5) setAngle(angleTo(white, held.first))
  }

  function takeHold({ currentTarget, isPrimary, pointerId: id, clientX: x, clientY: y }: PointerEvent) {
    // A thumb that only rests there gives way to the next finger. One that pulls already keeps hold while it is there.
    if (isSent || (strength > 0 && !isPrimary)) return
    ;(currentTarget as Element).setPointerCapture(id)
    pull.current = { id, x, y }
  }
  function pullTo({ pointerId, clientX, clientY }: PointerEvent) {
    if (pull.current?.id !== pointerId) return
    const pulled = Math.hypot(clientX - pull.current.x, clientY - pull.current.y)
    setStrength(Math.max(0, Math.min((pulled - SLACK) / FULL_PULL, 1)))
  }
  async function letGo({ pointerId }: PointerEvent) {
    if (pull.current?.id !== pointerId) return
    pull.current = null
    if (strength === 0) return
    setSent(true)
    if (await play({ angle, strength, from })) return
    setSent(false)
    setStrength(0)
  }

  return (
    <>
      <div
        class="touch"
        onPointerDown={touch}
        onPointerMove={move}
        onPointerUp={lift}
        onPointerCancel={() => {
          finger.current = null
        }}
      />
      <div
        class="pull"
        role="slider"
        aria-label={tr('力度')}
        aria-valuenow={Math.round(strength * 100)}
        tabIndex={0}
        onPointerDown={takeHold}
        onPointerMove={pullTo}
        onPointerUp={letGo}
        onPointerCancel={({ pointerId }) => {
          if (pull.current?.id !== pointerId) return
          pull.current = null
          setStrength(0)
        }}
      >
        <i style={{ clipPath: `inset(0 ${50 - strength * 50}% round 28px)` }} />
        <span>{strength > 0 ? tr('松手击球') : tr('球桌上瞄准，这里拉开松手')}</span>
      </div>
    </>
  )
}

/** Fingers are wider than balls: white is taken also from beside it. */
const GRASP = 4
/** A finger that moved less has tapped. */
const TAP = 0.8
/** In pixels: a pull this short is no shot, and one this much longer is the strongest. */
const [SLACK, FULL_PULL] = [8, 130]

interface Finger {
  id: number
  first: Spot
  last: Spot
  /** From the finger to the white ball, when the finger moves it. */
  grip: Spot | null
  hasMoved: boolean
}

interface Props {
  state: EightBall
  mySeat: Seat
  painter: RefObject<Painter | null>
  play: (aim: Aim) => Promise<boolean>
}

const angleTo = (from: Spot, to: Spot) => Math.atan2(to.y - from.y, to.x - from.x)
const distance = (one: Spot, other: Spot) => Math.hypot(one.x - other.x, one.y - other.y)
