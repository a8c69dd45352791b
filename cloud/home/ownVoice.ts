import { contentType } from '../server/contentType'
import { BUCKET, FILES_PATH, PREFIX } from '../server/files'
import type { CloudModule } from '../server/http'
import type { Table } from '../store/Table'
import type { World } from '../World'

// Remembers who recorded what: nobody can submit the voice of somebody else.

declare module '../World' {
  interface World {
    /** Who has uploaded which recording. */
    ownVoices: Table<true, [person: number, address: string]>
  }
}

const SOUNDS = `${FILES_PATH}${BUCKET}/${PREFIX}/sound/`
const LONGEST_S = 60

/** How long the review of a submitted recording takes. */
export const REVIEW_MS = 20_000

/** Some browsers record sound into video files. */
const isSound = (path: string) => /^(audio|video)/.test(contentType(path))

/** Call for each upload: remembers whose recording it is. */
export function noteVoice(world: World, person: number, address: string, path: string) {
  if (address.startsWith(SOUNDS) && isSound(path)) world.step(() => world.ownVoices.put([person, address], true))
}

/** Whether this person has recorded it, and its length is allowed. */
export const isOwnVoice = (world: World, person: number, url: string, seconds: number, minSeconds: number) =>
  seconds >= minSeconds && seconds <= LONGEST_S && world.ownVoices.has([person, url.replace(/^cloud:/, '')])

export const ownVoices: CloudModule = { tables: ['ownVoices'] }
