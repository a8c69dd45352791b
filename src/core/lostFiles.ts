import { preloadedPictures } from './assets'
import { onChange } from './onChange'
import { cutAt, doubt, expectAnswer } from './reachability'

const LATE_MS = 3000
/** On the slowest connection a photo needs minutes. */
const LIMIT_MS = 600_000

/**
 * Pictures on a connection that died without a word never come: the browser waits for ever, and asks for none of them again
 * meanwhile. After a cut, another request brings each of them. Nothing is ended that may still come.
 */
export function replaceLostPictures() {
  let before: readonly HTMLImageElement[] = []
  let older = before
  const timer = setInterval(() => {
    const missing = findMissingPictures()
    // Once for each: a lazy one may not even have begun.
    if (missing.some((picture) => before.includes(picture) && !older.includes(picture))) doubt()
    older = before
    before = missing
  }, LATE_MS)
  const stopWatching = onChange(cutAt, () => {
    const preloaded = preloadedPictures().filter(({ complete }) => !complete)
    for (const picture of [...preloaded, ...findMissingPictures()]) void replacePicture(picture)
  })
  return () => {
    clearInterval(timer)
    stopWatching()
  }
}

/** What comes first is shown: this one, or what the browser still waits for. */
async function replacePicture(picture: HTMLImageElement) {
  const { src } = picture
  try {
    const signal = AbortSignal.timeout(LIMIT_MS)
    const answer = await fetch(src, { cache: 'reload', credentials: 'omit', signal })
    const address = URL.createObjectURL(await answer.blob())
    const forget = () => URL.revokeObjectURL(address)
    if (!answer.ok || picture.complete || picture.src !== src) return forget()
    for (const end of ['load', 'error']) picture.addEventListener(end, forget, { once: true })
    picture.src = address
  } catch {} // its server lets nobody read it, or is gone: the browser itself gives it up in the end
}

const findUnfinishedPictures = () => [...(globalThis.document?.images ?? [])].filter(({ complete }) => !complete)
/** Pictures on their way. Browsers load lazy ones once they are near the screen. */
const findMissingPictures = () =>
  findUnfinishedPictures().filter((picture) => !isLazy(picture) || isNearScreen(picture))
const isLazy = ({ loading }: HTMLImageElement) => loading === 'lazy'
function isNearScreen(picture: HTMLImageElement) {
  const { top, bottom } = picture.getBoundingClientRect()
  return bottom > -innerHeight && top < 2 * innerHeight && bottom > top
}

const codeOnItsWay = new Set<{ readonly since: number }>()

/** Loads code for a screen. If it takes long the server is asked whether it is there. */
export async function loadCode<T>(load: () => Promise<T>): Promise<T> {
  const end = expectAnswer()
  const loading = { since: performance.now() }
  codeOnItsWay.add(loading)
  try {
    return await load()
  } finally {
    codeOnItsWay.delete(loading)
    end()
  }
}

/**
 * Whether code was on its way in a cut. The browser waits for it for ever, also where another screen needs it, and asks for
 * it again only in a new page.
 */
export function isCodeLost(): boolean {
  const time = cutAt.value
  return [...codeOnItsWay].some(({ since }) => since < time)
}

const LOOK_MS = 200

/** Settles once nothing is on its way that the person waits for. On a slow connection, what is loaded ahead would delay it. */
export async function untilAllIsLoaded() {
  const isLoading = () => codeOnItsWay.size > 0 || !findUnfinishedPictures().every(isLazy)
  while (isLoading()) await new Promise((look) => setTimeout(look, LOOK_MS))
}
