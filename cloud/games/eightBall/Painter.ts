import { type EightBall, FALL, type Shot, SWING, strengthFor, WHITE } from './balls'
import type { Contact } from './firstContact'
import { pockets, type Spot, WIDTH, whereAt } from './roll'
import { Sphere } from './sphere'

/** Draws balls, cue and aiming line onto the canvas above the table. */
export class Painter {
  private readonly spheres = Array.from({ length: 16 }, (_, ball) => new Sphere(ball))
  private last: (Spot | null)[] = []
  private readonly context: CanvasRenderingContext2D

  constructor(private readonly canvas: HTMLCanvasElement) {
    this.context = canvas.getContext('2d')!
  }

  /** The balls at rest. `guide` is the line along which the person aims, when it is their turn. */
  showRest(balls: EightBall['balls'], targets: readonly number[], guide: Guide | null) {
    this.clear()
    const white = balls[WHITE]
    for (const ball of targets) if (balls[ball]) this.ring(balls[ball], 1.35, 'rgb(255 255 255 / 55%)')
    if (guide?.isFree && white) this.ring(white, 1.9, 'rgb(255 255 255 / 30%)', 1.2)
    if (guide && white) this.drawGuide(balls, white, guide)
    for (const [ball, spot] of balls.entries()) if (spot) this.drawBall(ball, spot)
    if (guide && white) this.drawCue(white, guide.angle, guide.strength * PULL)
  }

  /** A shot, so many seconds after the cue began to swing. */
  showShot({ legs, fell }: Shot, balls: EightBall['balls'], seconds: number) {
    this.clear()
    const since = seconds - SWING
    for (const [ball, spot] of balls.entries()) {
      const rolled = legs[ball]!
      const at = rolled.length > 0 ? whereAt(rolled, Math.max(0, since)) : spot
      if (!at) continue
      const fallen = fell.includes(ball) ? Math.max(0, since - rolled.at(-1)![0]) / FALL : 0
      if (fallen < 1) this.drawBall(ball, fallen > 0 ? intoPocket(at, fallen) : at, 1 - fallen)
    }
    const [, x, y, dx, dy] = legs[WHITE]![0]!
    const swing = 1 - (seconds / SWING) ** 2
    if (swing > 0) this.drawCue({ x, y }, Math.atan2(dy, dx), swing * PULL * strengthFor(Math.hypot(dx, dy)))
  }

  private clear() {
    const { canvas, context } = this
    const sharpness = Math.min(devicePixelRatio, SHARPEST)
    const width = Math.round(canvas.clientWidth * sharpness)
    if (canvas.width !== width) {
      canvas.width = width
      canvas.height = Math.round(canvas.clientHeight * sharpness)
    }
    const scale = width / (WIDTH + 2 * RAIL)
    context.setTransform(1, 0, 0, 1, 0, 0)
    context.clearRect(0, 0, canvas.width, canvas.height)
    context.setTransform(scale, 0, 0, scale, RAIL * scale, RAIL * scale)
  }

  private drawBall(ball: number, spot: Spot, size = 1) {
    const { context, last } = this
    const before = last[ball]
    // A ball that was put elsewhere has not rolled there.
    if (before && Math.hypot(spot.x - before.x, spot.y - before.y) < 8)
      this.spheres[ball]!.roll(spot.x - before.x, spot.y - before.y)
    last[ball] = spot
    const { a: scale } = context.getTransform()
    const picture = this.spheres[ball]!.draw(Math.ceil(2 * scale) + 1)
    context.globalAlpha = size
    context.fillStyle = 'rgb(0 20 10 / 35%)'
    context.beginPath()
    context.arc(spot.x + 0.25, spot.y + 0.4, 1, 0, 7)
    context.fill()
    const radius = 0.5 + size / 2
    context.drawImage(picture, spot.x - radius, spot.y - radius, 2 * radius, 2 * radius)
    context.globalAlpha = 1
  }

  private ring({ x, y }: Spot, radius: number, colour: string, width = 0.18) {
    const { context } = this
    context.strokeStyle = colour
    context.lineWidth = width
    context.beginPath()
    context.arc(x, y, radius, 0, 7)
    context.stroke()
  }

  private line(from: Spot, to: Spot, colour: string | CanvasGradient, width = 0.18) {
    const { context } = this
    context.strokeStyle = colour
    context.lineWidth = width
    context.beginPath()
    context.moveTo(from.x, from.y)
    context.lineTo(to.x, to.y)
    context.stroke()
  }

  /** Where white will touch what, and where that rolls then. */
  private drawGuide(balls: EightBall['balls'], white: Spot, { angle, contact: { at, ball }, isAllowed }: Guide) {
    const colour = isAllowed ? 'rgb(255 255 255 / 85%)' : 'rgb(255 130 110 / 90%)'
    this.line(white, along(at, angle, -1), colour)
    this.ring(at, 1, colour)
    if (ball === null) return
    const hit = balls[ball]!
    const leaves = Math.atan2(hit.y - at.y, hit.x - at.x)
    const fullness = Math.cos(leaves - angle)
    if (isAllowed) this.line(along(hit, leaves, 1), along(hit, leaves, 1 + 9 * fullness), colour, 0.25)
    const side = leaves + (Math.sin(leaves - angle) > 0 ? -1 : 1) * (Math.PI / 2)
    this.line(along(at, side, 1), along(at, side, 1 + 5 * Math.sqrt(1 - fullness ** 2)), 'rgb(255 255 255 / 45%)')
  }

  private drawCue(white: Spot, angle: number, pulled: number) {
    const [tip, wood, end] = [1.4, 2, CUE].map((distance) => along(white, angle, -distance - pulled))
    const fading = this.context.createLinearGradient(wood!.x, wood!.y, end!.x, end!.y)
    fading.addColorStop(0, '#f6dfb4')
    fading.addColorStop(0.6, '#c98d4e')
    fading.addColorStop(1, 'rgb(120 60 30 / 0%)')
    this.line(tip!, wood!, '#7fc4ff', 0.5)
    this.line(wood!, end!, fading, 0.6)
  }
}

/** The wood around the cloth, in radii. */
export const RAIL = 1.6
/** Pixels for each point of the screen. More would cost time, and nobody sees the difference. */
const SHARPEST = 2
/** As far as the cue is drawn back for the strongest shot. */
const PULL = 8
const CUE = 20

/** The line along which somebody aims. */
interface Guide {
  angle: number
  strength: number
  contact: Contact
  /** Whether the ball that white would touch is one that may be touched. */
  isAllowed: boolean
  /** White can be put elsewhere. */
  isFree: boolean
}

const along = ({ x, y }: Spot, angle: number, distance: number): Spot => ({
  x: x + Math.cos(angle) * distance,
  y: y + Math.sin(angle) * distance,
})

function intoPocket(ball: Spot, part: number): Spot {
  const away = (hole: Spot) => Math.hypot(hole.x - ball.x, hole.y - ball.y)
  const hole = pockets.reduce((best, other) => (away(other) < away(best) ? other : best))
  return { x: ball.x + (hole.x - ball.x) * part, y: ball.y + (hole.y - ball.y) * part }
}
