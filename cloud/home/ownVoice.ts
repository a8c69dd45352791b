import { closeSync, openSync, readSync } from 'node:fs'
import { BUCKET, PLACE, PREFIX } from '../files'
import type { Subject } from '../http'
import type { Table } from '../store/Table'
import type { World } from '../World'

declare module '../World' {
  interface World {
    /** Who has brought which recording into the store. */
    ownVoices: Table<true, [person: number, address: string]>
  }
}

const SOUNDS = `${PLACE}${BUCKET}/${PREFIX}/sound/`
const LONGEST_S = 60

/** So long it takes until somebody has heard a voice that was handed in. */
export const REVIEW_MS = 20_000

/** How the recordings of browsers begin: MP4, WebM, Ogg, and bare AAC. */
const BEGINNING = /^(.{8}66747970|1a45dfa3|4f676753|fff)/

function isSound(path: string): boolean {
  const start = Buffer.alloc(8)
  const file = openSync(path, 'r')
  readSync(file, start)
  closeSync(file)
  return BEGINNING.test(start.toString('hex'))
}

/** Remembers who a recording is of. */
export function noteVoice(world: World, person: number, address: string, path: string) {
  if (address.startsWith(SOUNDS) && isSound(path)) world.step(() => world.ownVoices.put([person, address], true))
}

/** Whether this person has recorded it, and it is as long as it may be. */
export const isOwnVoice = (world: World, person: number, url: string, seconds: number, least: number) =>
  seconds >= least && seconds <= LONGEST_S && world.ownVoices.has([person, url.replace(/^cloud:/, '')])

export const ownVoices: Subject = { tables: ['ownVoices'] }
