import { seededRandom } from '../seededRandom'

const SCENES = [
  'mountains',
  'sea',
  'beach',
  'forest',
  'snow',
  'moon',
  'city',
  'cat',
  'coffee',
  'books',
  'flowers',
  'train',
  'vinyl',
] as const
export type Scene = (typeof SCENES)[number]

export const photoSize = { width: 900, height: 1200 }

/** The same seed gives the same photo of a scene. */
export const photoAddress = (scene: Scene, seed: string) =>
  `cloud:/pictures/photo/${scene}-${Math.floor(seededRandom(seed)() * 1000)}.svg`

/** Photos of one person's life, each of another scene. */
export function photosOf(person: string, count: number): string[] {
  const random = seededRandom(person)
  return SCENES.map((scene) => ({ scene, place: random() }))
    .sort((one, other) => one.place - other.place)
    .slice(0, count)
    .map(({ scene }) => photoAddress(scene, person + scene))
}
