import { seededRandom } from '../seededRandom'

/** Random choices for a picture. The same seed always gives the same ones, and so the same picture. */
export class Brush {
  private random: () => number

  constructor(seed: string) {
    this.random = seededRandom(seed)
  }

  between = (from: number, to: number) => Math.round(from + this.random() * (to - from))
  chance = (share: number) => this.random() < share
  pick = <T>(choices: readonly T[]): T => choices[Math.floor(this.random() * choices.length)]!
}

/** Draws something several times. */
export const times = (count: number, draw: (at: number) => string) =>
  Array.from({ length: count }, (_, at) => draw(at)).join('')

/** A light that fades out from its middle. */
export const glow = (id: string, colour: string, opacity = 0.8) =>
  `<radialGradient id="${id}"><stop stop-color="${colour}" stop-opacity="${opacity}"/><stop offset="1" stop-color="${colour}" stop-opacity="0"/></radialGradient>`
