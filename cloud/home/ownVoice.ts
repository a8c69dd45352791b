import { contentType } from '../server/contentType'
import { BUCKET, FILES_PATH, PREFIX } from '../server/files'
import type { Subject } from '../server/http'
import type { Table } from '../store/Table'
import type { World } from '../World'

declare module '../World' {
  interface World {
    /** Who has brought which recording into the store. */
    ownVoices: Table<true, [person: number, address: string]>
  }
}

const SOUNDS = `${FILES_PATH}${BUCKET}/${PREFIX}/sound/`
const LONGEST_S = 60

/** So long it takes until somebody has heard a voice that was handed in. */
export const REVIEW_MS = 20_000

/** Browsers record into the containers of films as well. */
const isSound = (path: string) => /^(audio|video)/.test(contentType(path))

/** Remembers who a recording is of. */
export function noteVoice(world: World, person: number, address: string, path: string) {
  if (address.startsWith(SOUNDS) && isSound(path)) world.step(() => world.ownVoices.put([person, address], true))
}

/** Whether this person has recorded it, and it is as long as it may be. */
export const isOwnVoice = (world: World, person: number, url: string, seconds: number, least: number) =>
  seconds >= least && seconds <= LONGEST_S && world.ownVoices.has([person, url.replace(/^cloud:/, '')])

export const ownVoices: Subject = { tables: ['ownVoices'] }
