import { seededRandom } from '../seededRandom'
import { shuffled } from '../shuffled'
import { Brush } from './Brush'
import { indoors } from './indoors'
import { outdoors } from './outdoors'
import { svg } from './svg'

const scenes = { ...outdoors, ...indoors }
export type Scene = keyof typeof scenes

export const photoSize = { width: 900, height: 1200 }

/** The address of a photo. The same seed always gives the same one. */
export const photoAddress = (scene: Scene, seed: string) =>
  `cloud:/pictures/photo/${scene}-${Math.floor(seededRandom(seed)() * 1000)}.webp`

/** Photos for one person's album, each of another scene. */
export function photosOf(person: string, count: number): string[] {
  return shuffled(Object.keys(scenes) as Scene[], seededRandom(person))
    .slice(0, count)
    .map((scene) => photoAddress(scene, person + scene))
}

/** "sea-12": one of a thousand photos of the sea. */
export function paintPhoto(name: string): string | null {
  const scene = name.split('-')[0]!
  if (!Object.hasOwn(scenes, scene)) return null
  return svg(300, 400, scenes[scene as Scene](new Brush(name)), 3)
}
