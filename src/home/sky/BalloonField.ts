import { Controller } from '../../core/Controller'
import { reactive } from '../../core/reactive'
import { balloonImages } from './balloonImages'

/** Decides which balloons are in the sky, where, and for how long. `Sky` draws them. */
export class BalloonField extends Controller {
  readonly balloons = reactive<readonly FieldBalloon[]>([])
  private lastId = 0

  /** `isSeen`: out of sight nothing comes or goes. The browser would move a newcomer there by the main thread. */
  constructor(
    private random = Math.random,
    private isSeen = () => true,
  ) {
    super()
    this.change()
    const timer = setInterval(this.maintain, ROUND_MS)
    this.own(() => clearInterval(timer))
  }

  /** Removes a balloon that was tapped. No other comes or goes until its flight to the letter is over. */
  remove(id: number, flightMs: number) {
    this.balloons.value = this.balloons.peek().filter((balloon) => balloon.id !== id)
    this.later(flightMs, this.maintain)
  }

  /** Balloons that are not on their way out. */
  get staying() {
    return this.balloons.peek().filter(({ isLeaving }) => !isLeaving)
  }

  private maintain = () => this.isSeen() && this.change()

  private change() {
    while (this.balloons.peek().length < FEWEST && this.add());
    const count = this.balloons.peek().length
    if (count > USUAL_MOST) return this.sendAwayOne()
    if (this.staying.length > FEWEST && this.isHeads()) this.sendAwayOne()
    if (count < USUAL_MOST && this.isHeads()) this.add()
  }

  private add(): boolean {
    const scale = this.pickScale()
    if (!scale) return false
    const slot = this.pickSlot(scale)
    const [x, y, width, height] = DISTANCES[scale].slots[slot]!
    const size = { width: SIZE.width * scale, height: SIZE.height * scale }
    const balloon: FieldBalloon = {
      id: ++this.lastId,
      scale,
      slot,
      x: x + this.random() * Math.max(0, width - size.width),
      y: y + this.random() * Math.max(0, height - size.height),
      ...size,
      opacity: DISTANCES[scale].opacity,
      image: this.pickImage(),
      angle: (this.isHeads() ? -30 : 150) + this.between(0, 60),
      floatDistance: this.between(32, 40),
      floatMs: this.between(5000, 7500),
      appearMs: this.between(500, 1500),
      leaveMs: this.between(3000, 5000),
      isLeaving: false,
    }
    this.balloons.value = [...this.balloons.peek(), balloon]
    return true
  }

  private sendAwayOne() {
    const leaving = this.oneOf(this.staying)
    if (!leaving) return
    this.balloons.value = this.balloons
      .peek()
      .map((balloon) => (balloon === leaving ? { ...balloon, isLeaving: true } : balloon))
    this.later(leaving.leaveMs, () => {
      const left = this.balloons.peek().filter(({ id }) => id !== leaving.id)
      if (left.length === this.balloons.peek().length) return // somebody has caught it on its way out
      this.balloons.value = left
      this.maintain()
    })
  }

  private freeSlots = (scale: Scale) =>
    DISTANCES[scale].slots
      .map((_, slot) => slot)
      .filter((slot) => !this.balloons.peek().some((one) => one.scale === scale && one.slot === slot))

  private pickScale(): Scale | undefined {
    const open = SCALES.filter(
      (scale) =>
        this.balloons.peek().filter((one) => one.scale === scale).length < MOST_OF_A_SCALE &&
        this.freeSlots(scale).length > 0,
    )
    return this.weighted(open, (scale) => DISTANCES[scale].weight)
  }

  /** Prefers slots that are far from other balloons. */
  private pickSlot(scale: Scale): number {
    return this.weighted(this.freeSlots(scale), (slot) => {
      const [x, y, width, height] = DISTANCES[scale].slots[slot]!
      const crowd = this.staying.map((other) => {
        const [dx, dy] = [other.x + other.width / 2 - x - width / 2, other.y + other.height / 2 - y - height / 2]
        return Math.max(0, CROWDED_WITHIN - Math.hypot(dx, dy)) / CROWDED_WITHIN
      })
      return 1 / (1 + crowd.reduce((sum, one) => sum + one, 0))
    })!
  }

  private pickImage(): string {
    const worn = this.staying.map(({ image }) => image)
    const free = balloonImages.filter((image) => !worn.includes(image))
    return this.oneOf(free.length > 0 ? free : balloonImages)!
  }

  private isHeads = () => this.random() < 0.5
  private between = (least: number, most: number) => least + this.random() * (most - least)
  private oneOf = <T>(all: readonly T[]): T | undefined => all[Math.floor(this.random() * all.length)]

  private weighted<T>(all: readonly T[], weightOf: (one: T) => number): T | undefined {
    if (all.length < 2) return all[0]
    const weights = all.map(weightOf)
    let left = this.random() * weights.reduce((sum, weight) => sum + weight, 0)
    return all.find((_, at) => (left -= weights[at]!) <= 0) ?? all.at(-1)
  }
}

/** A balloon in the sky. Lengths are in units of a screen that is 375 wide. */
export interface FieldBalloon {
  readonly id: number
  /** How near it is: 0.8 is the nearest. */
  readonly scale: Scale
  readonly slot: number
  readonly x: number
  readonly y: number
  readonly width: number
  readonly height: number
  readonly opacity: number
  readonly image: string
  readonly appearMs: number
  readonly leaveMs: number
  /** How long it moves in one direction before it turns back. */
  readonly floatMs: number
  /** In degrees, from straight up and clockwise. */
  readonly angle: number
  readonly floatDistance: number
  readonly isLeaving: boolean
}

type Slot = readonly [x: number, y: number, width: number, height: number]
interface Distance {
  weight: number
  opacity: number
  slots: readonly Slot[]
}

/** For each distance: how often balloons fly there, how clearly they are seen, and the areas that can hold one. */
const DISTANCES = {
  0.8: {
    weight: 0.2,
    opacity: 1,
    slots: [
      [183, 164, 100, 98],
      [80, 197, 102, 109],
      [195, 266, 100, 98],
    ],
  },
  0.7: {
    weight: 0.3,
    opacity: 0.9,
    slots: [
      [24, 112, 95, 106],
      [243, 145, 87, 70],
    ],
  },
  0.6: {
    weight: 0.2,
    opacity: 0.8,
    slots: [
      [104, 50, 83, 73],
      [270, 224, 83, 73],
      [135, 282, 88, 75],
    ],
  },
  0.5: {
    weight: 0.15,
    opacity: 0.7,
    slots: [
      [267, 50, 87, 86],
      [130, 113, 93, 100],
      [58, 297, 81, 103],
    ],
  },
  0.4: {
    weight: 0.15,
    opacity: 0.6,
    slots: [
      [49, 62, 86, 82],
      [205, 30, 79, 126],
      [164, 165, 92, 117],
      [26, 203, 79, 154],
    ],
  },
} as const satisfies Record<string, Distance>
type Scale = keyof typeof DISTANCES
const SCALES: readonly Scale[] = [0.8, 0.7, 0.6, 0.5, 0.4]

const SIZE = { width: 82, height: 100 }
const MOST_OF_A_SCALE = 2
const FEWEST = 7
const USUAL_MOST = 9
const CROWDED_WITHIN = 70
const ROUND_MS = 10_000
