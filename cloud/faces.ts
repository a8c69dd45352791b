import { createAvatar } from '@dicebear/core'
import * as lorelei from '@dicebear/lorelei'
import type { Hono } from 'hono'

const BACKGROUNDS = ['ffd5b8', 'c9c2ff', 'bfe3ff', 'ffc9dd', 'ffe9a8', 'c8f0d6']

/** Faces for people who never showed theirs: the same name always has the same face. */
export function serveFaces(site: Hono) {
  site.get('/faces/:name', (c) => {
    const seed = c.req.param('name').replace(/\.svg$/, '')
    const svg = createAvatar(lorelei, { seed, backgroundColor: BACKGROUNDS, scale: 90, translateY: 5 }).toString()
    return c.body(svg, 200, { 'Content-Type': 'image/svg+xml', 'Cache-Control': 'public, max-age=31536000, immutable' })
  })
}
