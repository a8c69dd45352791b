import { addRouteListener, isPage, layers } from '../../core/layers'
import address from './figtree.woff2'

/** What the first page itself needs goes first. */
const REST_MS = 2000
/** Nobody waits longer for an empty page because of its letters. */
const PATIENCE_MS = 1000

/** Everything that the file holds. */
const LETTERS = 'U+0020-007E, U+00C0-00D6, U+00D8-00F6, U+00F8-00FF'

/** Before the first words, for who reads them in Latin letters: a whole page would change its face. */
export async function bringLatinFontFirst() {
  const patience = new Promise<null>((end) => setTimeout(end, PATIENCE_MS, null))
  const font = await Promise.race([openFont(() => fetch(address)), patience])
  if (font) document.fonts.add(font)
}

/** Brings the font for Latin letters. It comes into use as a page opens: on one that is being read, lines would jump. */
export async function bringLatinFont(firstPage: Promise<unknown>) {
  if ([...document.fonts].some(({ family }) => family.includes('Figtree'))) return
  const font = await openFont(async () => {
    await firstPage
    await new Promise((rest) => setTimeout(rest, REST_MS))
    return fetch(address, { priority: 'low' })
  })
  if (!font) return
  const ignore = addRouteListener((action) => {
    if (action !== 'push' && action !== 'replace') return
    if (!isPage(layers.peek().at(-1)!)) return
    document.fonts.add(font)
    ignore()
  })
}

/** From this device, where it lies with the rest of the app, or from the network. Without both the letters stay. */
async function openFont(fetchIt: () => Promise<Response>): Promise<FontFace | null> {
  try {
    const file = (await globalThis.caches?.match(address).catch(() => null)) ?? (await fetchIt())
    if (!file.ok) return null
    return await new FontFace('Figtree', await file.arrayBuffer(), { weight: '400 700', unicodeRange: LETTERS }).load()
  } catch {
    return null
  }
}
