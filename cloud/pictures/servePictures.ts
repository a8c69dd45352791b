/*
 * Leads the first part of a picture's address to a painter and hands the SVG text it returns to
 * `sendPicture`, which chooses the format by the ending. A painter gets nothing but the name, and
 * null from it becomes a 404.
 */
import type { Hono } from 'hono'
import { paintBanner } from './banners'
import { paintBubble } from './bubbles'
import { paintCover } from './covers'
import { paintEmblem, paintGame, paintTile } from './emblems'
import { paintFrame } from './frames'
import { paintGift } from './gifts'
import { paintLevel } from './levels'
import { paintMedal } from './medals'
import { paintNook } from './nooks'
import { paintOffer } from './offers'
import { paintPhoto } from './photos'
import { ENDING, sendPicture } from './sendPicture'

/** Serves pictures that are drawn on request: the address holds all that is needed, as `/pictures/photo/sea-12.webp`. */
export function servePictures(site: Hono) {
  site.get('/pictures/:kind/:name', (c) => {
    const { kind, name } = c.req.param()
    // `Object.hasOwn` keeps a kind such as `constructor` from reaching what objects inherit.
    // Without its ending, `sea-12` is the same seed for .svg and .webp, so both show one picture.
    const picture = Object.hasOwn(painters, kind) && painters[kind]!(name.replace(ENDING, ''))
    return picture ? sendPicture(c, picture, 'public, max-age=86400') : c.notFound()
  })
}

const painters: Record<string, (name: string) => string | null> = {
  photo: paintPhoto,
  gift: paintGift,
  emblem: paintEmblem,
  tile: paintTile,
  game: paintGame,
  cover: paintCover,
  level: paintLevel,
  frame: paintFrame,
  bubble: paintBubble,
  medal: paintMedal,
  nook: paintNook,
  offer: paintOffer,
  banner: paintBanner,
}
