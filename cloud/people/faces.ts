/*
 * Draws a face as SVG from the name in the address, and builds such addresses for people. In the
 * names `faceOf` makes, the part before the first dash chooses the hair, and the whole name seeds
 * the drawing.
 */
import { createAvatar } from '@dicebear/core'
import * as lorelei from '@dicebear/lorelei'
import type { Hono } from 'hono'
import { ENDING, sendPicture } from '../pictures/sendPicture'

/** Drawn faces for people without a photo: the same name always has the same face. */
export function serveFaces(site: Hono) {
  site.get('/faces/:name', (c) => {
    const name = c.req.param('name').replace(ENDING, '')
    // 'she-1234' finds the list under `she`. A name with another beginning finds none, and the
    // library's own choice of hair applies.
    const style = HAIR[name.split('-')[0]!]
    const svg = createAvatar(lorelei, {
      seed: name,
      backgroundColor: BACKGROUNDS,
      scale: 90,
      translateY: 5,
      mouth: SMILES as never,
      ...(style && { hair: style as never, beardProbability: name.startsWith('she') ? 0 : 10 }),
    }).toString()
    // Browsers may keep a face for 365 days without asking again, so changes to the lists below
    // don't reach pictures already cached.
    return sendPicture(c, svg, 'public, max-age=31536000, immutable')
  })
}

const BACKGROUNDS = ['ffd5b8', 'c9c2ff', 'bfe3ff', 'ffc9dd', 'ffe9a8', 'c8f0d6']

const hair = (...styles: number[]) => styles.map((style) => `variant${String(style).padStart(2, '0')}`)
const HAIR: Record<string, string[]> = {
  she: hair(10, 13, 14, 15, 16, 17, 18, 19, 21, 23, 24, 26, 31, 32, 33, 35, 40, 41, 42, 45, 46, 48),
  he: hair(1, 2, 3, 4, 5, 6, 7, 8, 9, 11, 12, 20, 22, 27, 39, 43, 44, 47),
}

const SMILES = Array.from({ length: 18 }, (_, at) => `happy${String(at + 1).padStart(2, '0')}`)

/** The address of a drawn face. */
export const faceOf = (gender: number, name: string) =>
  `cloud:/faces/${gender === 2 ? 'she' : 'he'}-${encodeURIComponent(name)}.webp`
