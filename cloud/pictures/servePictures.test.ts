/*
 * Asks a bare Hono site that serves only the pictures, and lets sharp measure what comes back. So
 * routing, drawing, scaling and headers are checked together, through the bytes that are sent.
 */
import { Hono } from 'hono'
import sharp from 'sharp'
import { expect, test } from 'vitest'
import { thumbnailUrl } from '../../src/net/thumbnail'
import { servePictures } from './servePictures'

// The row with 400 nines shows the upper bound: the photo is 1200 high, so its scale stops at 1200
// / 1200 = 1.
test.each([
  ['as it is', 'photo/sea-12.webp', 'webp 900x1200'],
  ['smaller', thumbnailUrl('photo/sea-12.webp', 40, 40), 'webp 160x213'],
  ['larger', thumbnailUrl('gift/rose.webp', 375, 375), 'webp 750x750'],
  ['for any icon', thumbnailUrl('medal/1.webp'), 'webp 360x360'],
  ['not endlessly large', `photo/sea-12.webp?imageMogr2/thumbnail/1x${'9'.repeat(400)}`, 'webp 900x1200'],
  ['not smaller than a dot', 'medal/anchor.webp?imageMogr2/thumbnail/x1', 'webp 3x1'],
  ['in lines', 'photo/sea-12.svg', 'svg 900x1200'],
])('a drawn picture comes %s', async (_, address, expected) => {
  const site = new Hono()
  servePictures(site)
  const answer = await site.request(`/pictures/${address}`)
  const { format, width, height } = await sharp(await answer.arrayBuffer()).metadata()
  expect(answer.headers.get('Content-Type')).toContain(format)
  expect(`${format} ${width}x${height}`).toBe(expected)
})
