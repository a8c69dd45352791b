import { retryOnceReachable } from './reachability'

/** Those that are on their way: they stand on no page, where one would look for what is missing. */
export const picturesToRead = new Set<HTMLImageElement>()

/**
 * Loads a picture to read something of it, such as its size. What fails is loaded again once the server answers again.
 * `crossOrigin`: its pixels are read, too.
 */
export function readPicture(address: string, crossOrigin: 'anonymous' | null = null): Promise<HTMLImageElement> {
  const picture = new Image()
  picture.crossOrigin = crossOrigin
  const load = () => {
    picturesToRead.add(picture)
    picture.src = address
  }
  return new Promise((take) => {
    picture.onload = () => {
      picturesToRead.delete(picture)
      take(picture)
    }
    picture.onerror = () => {
      picturesToRead.delete(picture)
      retryOnceReachable(load)
    }
    load()
  })
}
