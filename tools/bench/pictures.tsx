/*
 * Mounts the pictures in a temporary layer, checks once a frame until every one has finished, then
 * unmounts and removes the layer. A picture that failed to load counts as finished too, so it does
 * not hold up the wait.
 */
import { render } from 'preact'
import { AppImage } from '../../src/ui/picture/AppImage'

/** Shows pictures over the page until the last of them is there. */
export async function showPictures(sources: string[]) {
  const place = document.body.appendChild(document.createElement('div'))
  place.className = 'fixed inset-0 z-50 flex flex-wrap content-start bg-page'
  render(
    sources.map((source) => <AppImage key={source} source={source} noThumbnail width={60} height={60} />),
    place,
  )
  const areThere = () => {
    const images = [...place.querySelectorAll('img')]
    // The number is compared first because `every` is true for an empty list, which would end the
    // wait before any image is mounted.
    return images.length === sources.length && images.every((image) => image.complete)
  }
  while (!areThere()) await new Promise(requestAnimationFrame)
  render(null, place)
  place.remove()
}
