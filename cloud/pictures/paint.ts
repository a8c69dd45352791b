import { seededRandom } from '../seededRandom'

/** What a picture leaves to chance: the same seed paints the same picture again. */
export class Brush {
  private random: () => number

  constructor(seed: string) {
    this.random = seededRandom(seed)
  }

  between = (from: number, to: number) => Math.round(from + this.random() * (to - from))
  chance = (share: number) => this.random() < share
  pick = <T>(choices: readonly T[]): T => choices[Math.floor(this.random() * choices.length)]!
}

export const times = (count: number, draw: (at: number) => string) =>
  Array.from({ length: count }, (_, at) => draw(at)).join('')

/** Colours from top to bottom; fill with `url(#id)`. */
export const fade = (id: string, ...colours: readonly string[]) =>
  `<linearGradient id="${id}" x2="0" y2="1">${colours
    .map((colour, at) => `<stop offset="${(at / (colours.length - 1)).toFixed(2)}" stop-color="${colour}"/>`)
    .join('')}</linearGradient>`

/** A light that fades out from its middle. */
export const glow = (id: string, colour: string, opacity = 0.8) =>
  `<radialGradient id="${id}"><stop stop-color="${colour}" stop-opacity="${opacity}"/><stop offset="1" stop-color="${colour}" stop-opacity="0"/></radialGradient>`

export const svg = (width: number, height: number, body: string, scale = 1) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width * scale}" height="${height * scale}">${body}</svg>`
