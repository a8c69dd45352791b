import { find } from '../../src/core/services'
import { fileMd5 } from '../../src/net/fileMd5'
import { uploadImageFile } from '../../src/net/uploads'

const BYTES = 20 << 20
const FILM = '/documents/film.mp4'

/** Another film each time: the store would not ask twice for the same one. */
export async function makeFilm() {
  const key = Math.random() * 256
  const content = new Uint8Array(BYTES).map((_, at) => key + at * 7 + (at >> 9))
  await find('Files').write(FILM, content)
}

export async function timeDigest() {
  const { content } = (await find('Files').read(FILM))!
  const from = performance.now()
  await fileMd5(content)
  return performance.now() - from
}

/** The longest time in which the page could not have answered while `work` ran, and how long that took. */
async function longestPause(work: Promise<unknown>) {
  let isDone = false
  void work.finally(() => {
    isDone = true
  })
  const from = performance.now()
  let [longest, last] = [0, from]
  while (!isDone) {
    await new Promise((free) => setTimeout(free))
    longest = Math.max(longest, performance.now() - last)
    last = performance.now()
  }
  return { longest, took: last - from }
}

/** The longest pause while the film is uploaded. */
export async function pauseOfUpload() {
  const upload = uploadImageFile(FILM)
  const pause = await longestPause(upload)
  const answer = await upload
  if (!answer.isSuccess) throw new Error(answer.message ?? '')
  return pause
}

/** The same in a page at rest. */
export const pauseAtRest = (ms: number) => longestPause(new Promise((enough) => setTimeout(enough, ms)))
