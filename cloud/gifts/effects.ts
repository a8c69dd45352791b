import { createHash } from 'node:crypto'
import { readFileSync } from 'node:fs'
import type { Hono } from 'hono'
import { EffectInfoModel } from '../../src/models/gift'
import { listById } from '../listById'

/** The videos that gifts play, by id, each named after its gift's picture. */
const NAMES = { 1: 'rose', 2: 'hearts', 3: 'ring', 4: 'crown', 5: 'car', 6: 'rocket', 7: 'castle' }
/** The video of gifts that have none of their own. */
const DEFAULT = 'hearts'

export const effects = listById(NAMES, (id, name) => {
  const video = readFileSync(`cloud/gifts/effects/${name}.mp4`)
  return { id, name, video, md5: createHash('md5').update(video).digest('hex') }
})

export const effectIdOf = (picture: string): number =>
  (effects.find(({ name }) => name === picture) ?? effects.find(({ name }) => name === DEFAULT)!).id

export const effectInfos = effects.map(({ id, name, md5 }) =>
  EffectInfoModel.whole({ id, animUrl: `cloud:/effects/${name}.mp4`, animMd5: md5 }),
)

export function serveEffects(site: Hono) {
  site.get('/effects/:name', (c) => {
    const effect = effects.find(({ name }) => `${name}.mp4` === c.req.param('name'))
    if (!effect) return c.notFound()
    return c.body(new Uint8Array(effect.video), 200, { 'Content-Type': 'video/mp4' })
  })
}
