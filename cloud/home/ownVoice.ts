import { BUCKET, PLACE, PREFIX } from '../files'

const SOUNDS = `cloud:${PLACE}${BUCKET}/${PREFIX}/sound/`
const LONGEST_S = 60

/** So long it takes until somebody has heard a voice that was handed in. */
export const REVIEW_MS = 20_000

/** Whether it lies in our store, is called sound there, and is as long as it may be. */
export const isOwnVoice = (url: string, seconds: number, least: number) =>
  url.startsWith(SOUNDS) && seconds >= least && seconds <= LONGEST_S
