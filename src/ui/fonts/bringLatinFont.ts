import { addRouteListener, isPage, layers } from '../../core/layers'
import address from './figtree.woff2'

/** What the first page itself needs goes first. */
const REST_MS = 2000

/** Everything that the file holds. */
const LETTERS = 'U+0020-007E, U+00C0-00D6, U+00D8-00F6, U+00F8-00FF'

/** Brings the font for Latin letters. It comes into use as a page opens: on one that is being read, lines would jump. */
export async function bringLatinFont(firstPage: Promise<unknown>) {
  const file = (await findKept()) ?? (await fetchLater(firstPage))
  if (!file?.ok) return
  const font = new FontFace('Figtree', await file.arrayBuffer(), { weight: '400 700', unicodeRange: LETTERS })
  await font.load()
  const ignore = addRouteListener((action) => {
    if (action !== 'push' && action !== 'replace') return
    if (!isPage(layers.peek().at(-1)!)) return
    document.fonts.add(font)
    ignore()
  })
}

/** On this device, with the rest of the app. */
const findKept = async () => globalThis.caches?.match(address).catch(() => null)

async function fetchLater(firstPage: Promise<unknown>) {
  await firstPage
  await new Promise((rest) => setTimeout(rest, REST_MS))
  return fetch(address, { priority: 'low' }).catch(() => null)
}
