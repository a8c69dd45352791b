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
