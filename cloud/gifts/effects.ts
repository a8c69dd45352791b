import { createHash } from 'node:crypto'
import { readFileSync } from 'node:fs'
import type { Hono } from 'hono'
import { EffectInfoModel } from '../../src/models/gift'

/** The films that gifts play, named like the picture of the gift. Ids follow from their order: new ones go last. */
const FILMS = ['rose', 'hearts', 'ring', 'crown', 'car', 'rocket', 'castle']
/** The film of gifts that have none of their own. */
const COMMON = 'hearts'

export const effects = FILMS.map((name, at) => {
  const film = readFileSync(`cloud/gifts/effects/${name}.mp4`)
  return { id: at + 1, name, film, md5: createHash('md5').update(film).digest('hex') }
})

export const filmIdOf = (picture: string): number =>
  (effects.find(({ name }) => name === picture) ?? effects.find(({ name }) => name === COMMON)!).id

export const effectInfos = effects.map(({ id, name, md5 }) =>
  EffectInfoModel.of({ id, animUrl: `cloud:/effects/${name}.mp4`, animMd5: md5 }),
)

export function serveEffects(site: Hono) {
  site.get('/effects/:name', (c) => {
    const effect = effects.find(({ name }) => `${name}.mp4` === c.req.param('name'))
    if (!effect) return c.notFound()
    return c.body(new Uint8Array(effect.film), 200, { 'Content-Type': 'video/mp4' })
  })
}
