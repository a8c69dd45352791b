import { loadFile, RequestFailure } from '../platform/http'
import { preloadedPictures } from './assets'
import { onChange } from './onChange'
import { cutAt, doubt, expectAnswer } from './reachability'
import { picturesToRead } from './readPicture'

const LATE_MS = 3000
/** A further cut leaves their connections dead, too. Browsers open six to a host, and questions to the server need one. */
const AT_ONCE = 2
/** For so long the browser may send new questions over connections that died unused in the cut. */
const AFTER_CUT_MS = 60_000

/**
 * Pictures on a connection that died without a word never come: the browser waits for ever, and asks for none of them again
 * meanwhile. After a cut, another request brings each of them. Nothing is ended that may still come.
 */
export function replaceLostPictures() {
  let replacing = new Replacing()
  const stopWatching = onChange(cutAt, () => {
    replacing.end()
    replacing = new Replacing()
    replacing.add([...preloadedPictures(), ...findMissingPictures()])
  })
  let before: readonly HTMLImageElement[] = []
  let older = before
  const timer = setInterval(() => {
    const missing = findMissingPictures()
    // Once for each: a lazy one may not even have begun.
    const late = missing.filter((picture) => before.includes(picture) && !older.includes(picture))
    if (late.length > 0) doubt()
    if (performance.now() < cutAt.peek() + AFTER_CUT_MS) replacing.add(late)
    older = before
    before = missing
  }, LATE_MS)
  return () => {
    clearInterval(timer)
    stopWatching()
  }
}

/** Loads lost pictures again, a few at a time. */
class Replacing {
  private readonly ending = new AbortController()
  private lost: HTMLImageElement[] = []
  private running = 0

  add(pictures: readonly HTMLImageElement[]) {
    this.lost.push(...pictures)
    while (this.running < AT_ONCE && this.lost.length > 0) void this.replaceAll()
  }

  private async replaceAll() {
    this.running++
    for (let picture = this.lost.shift(); picture; picture = this.lost.shift())
      if (!(await replacePicture(picture, this.ending.signal)) && picture.isConnected) this.lost.push(picture)
    this.running--
  }

  end() {
    this.lost = []
    this.ending.abort()
  }
}

/** What comes first is shown: this one, or what the browser still waits for. False: it fell silent again. */
async function replacePicture(picture: HTMLImageElement, signal: AbortSignal): Promise<boolean> {
  const { src, complete } = picture
  if (complete) return true
  const end = expectAnswer()
  try {
    const address = URL.createObjectURL(await loadFile(src, { cache: 'reload', signal }))
    const forget = () => URL.revokeObjectURL(address)
    if (picture.complete || picture.src !== src) forget()
    else {
      for (const end of ['load', 'error']) picture.addEventListener(end, forget, { once: true })
      picture.src = address
    }
    return true
  } catch (error) {
    // Where its server lets nobody read it, or is gone, the browser itself gives it up in the end.
    return !(error instanceof RequestFailure && error.kind === 'timeout')
  } finally {
    end()
  }
}

const findUnfinishedPictures = () =>
  [...(globalThis.document?.images ?? []), ...picturesToRead].filter(({ complete }) => !complete)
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
