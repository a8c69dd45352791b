import { EIGHT, groupOf, WHITE } from './balls'

// Draws the balls as shaded spheres that turn as they roll.

type Vector = readonly [x: number, y: number, z: number]

const COLOURS: readonly Vector[] = [
  [252, 248, 236],
  [250, 190, 30],
  [40, 100, 225],
  [235, 50, 50],
  [125, 60, 175],
  [255, 125, 30],
  [20, 150, 85],
  [150, 40, 50],
  [28, 28, 34],
]
const IVORY: Vector = [255, 251, 240]
const MARK: Vector = [225, 60, 50]
const LIGHT: Vector = [-0.4, -0.5, 0.77]
const GLANCE: Vector = [-0.22, -0.28, 0.934]

const dot = (one: Vector, other: Vector) => one[0] * other[0] + one[1] * other[1] + one[2] * other[2]
const share = (value: number) => Math.max(0, Math.min(value, 1))
export const colourOf = (ball: number) => `rgb(${COLOURS[ball > EIGHT ? ball - EIGHT : ball]!.join(' ')})`

/** A ball that turns as it rolls: its stripe and its spot go round with it. */
export class Sphere {
  readonly picture = document.createElement('canvas')
  private spot: Vector
  private stripe: Vector
  private image: ImageData | null = null
  private isDrawn = false

  constructor(private readonly ball: number) {
    // Each lies a little differently, with its colour up.
    const turn = ball * 2.4
    const [x, y] = [Math.cos(turn) * 0.35, Math.sin(turn) * 0.35]
    this.spot = [x, y, Math.sqrt(1 - x * x - y * y)]
    this.stripe = [-Math.sin(turn), Math.cos(turn), 0]
  }

  /** Turns the ball as it rolls this far, in radii. */
  roll(dx: number, dy: number) {
    const angle = Math.hypot(dx, dy) // as its radius is 1
    if (angle < 0.01) return
    const axis: Vector = [-dy / angle, dx / angle, 0]
    this.spot = turned(this.spot, axis, angle)
    this.stripe = inSight(turned(this.stripe, axis, angle))
    this.isDrawn = false
  }

  /** The ball as a picture of this size. It is drawn again only after it has turned. */
  draw(size: number): HTMLCanvasElement {
    const { picture } = this
    if (this.isDrawn && picture.width === size) return picture
    if (picture.width !== size) {
      picture.width = picture.height = size
      this.image = new ImageData(size, size)
    }
    this.shade(this.image!.data, size)
    picture.getContext('2d')!.putImageData(this.image!, 0, 0)
    this.isDrawn = true
    return picture
  }

  private shade(pixels: Uint8ClampedArray, size: number) {
    const { ball, spot, stripe } = this
    const [red, green, blue] = COLOURS[ball > EIGHT ? ball - EIGHT : ball]!
    const [redder, greener, bluer] = ball === WHITE ? MARK : IVORY
    const spotEdge = ball === WHITE ? 0.97 : 0.88
    const isHalf = groupOf(ball) === 'half'
    const sharp = size / 3
    for (const { at, point, cover, light, glance } of surfaceOf(size)) {
      const inSpot = share((Math.abs(dot(point, spot)) - spotEdge) * sharp * 2)
      const inCap = isHalf ? share((Math.abs(dot(point, stripe)) - 0.62) * sharp) : 0
      const white = Math.max(inSpot, inCap)
      pixels[at] = (red + (redder - red) * white) * light + glance
      pixels[at + 1] = (green + (greener - green) * white) * light + glance
      pixels[at + 2] = (blue + (bluer - blue) * white) * light + glance
      pixels[at + 3] = cover * 255
    }
  }
}

interface Lit {
  /** The index of its pixel in the image data. */
  at: number
  point: Vector
  cover: number
  light: number
  glance: number
}

const surfaces = new Map<number, readonly Lit[]>()

/** The visible points of a ball of this size, with the light on each. */
function surfaceOf(size: number): readonly Lit[] {
  const known = surfaces.get(size)
  if (known) return known
  const radius = size / 2 - 0.5
  const surface = Array.from({ length: size * size }, (_, pixel): Lit => {
    const x = ((pixel % size) + 0.5 - size / 2) / radius
    const y = (Math.floor(pixel / size) + 0.5 - size / 2) / radius
    const away = Math.hypot(x, y)
    const point: Vector = [x, y, Math.sqrt(Math.max(0, 1 - away * away))]
    const light = 0.5 + 0.55 * Math.max(0, dot(point, LIGHT))
    const glance = 190 * Math.max(0, dot(point, GLANCE)) ** 40
    return { at: 4 * pixel, point, cover: share((1 - away) * radius + 0.5), light, glance }
  }).filter(({ cover }) => cover > 0)
  surfaces.set(size, surface)
  return surface
}

/** Keeps the white cap of a striped ball from facing the viewer: it would look like the white ball. */
function inSight([x, y, z]: Vector): Vector {
  const [flat, most] = [Math.hypot(x, y) || 1, 0.45]
  if (Math.abs(z) <= most) return [x, y, z]
  const wider = Math.sqrt(1 - most * most) / flat
  return [x * wider, y * wider, Math.sign(z) * most]
}

/** A vector turned around an axis. */
function turned(vector: Vector, axis: Vector, angle: number): Vector {
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)]
  const along = dot(vector, axis) * (1 - cos)
  const [x, y, z] = vector
  const [ax, ay] = axis
  return [x * cos + ay * z * sin + ax * along, y * cos - ax * z * sin + ay * along, z * cos + (ax * y - ay * x) * sin]
}
