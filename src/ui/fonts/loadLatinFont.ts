import { isPage, layers, onLayerOpened } from '../../core/layers'
import { deviceLanguage } from '../../core/translations/language'
import address from './figtree.woff2'

/** The first page loads what it needs itself before the font. */
const REST_MS = 2000
/** The first page waits no longer for the font. */
const TIMEOUT_MS = 1000
/** A font on a dead connection is given up. */
const LIMIT_MS = 60_000

const LETTERS = 'U+0020-007E, U+00C0-00D6, U+00D8-00F6, U+00F8-00FF'
/** The file has them too: – — ‘ ’ “ ” …. Chinese and Japanese draw them in their own way. */
const SIGNS = 'U+2013-2014, U+2018-2019, U+201C-201D, U+2026'

/** For people who read the app in Latin letters: loads the font before the first page, which would change its look. */
export async function loadLatinFontFirst() {
  const timeout = new Promise<null>((end) => setTimeout(end, TIMEOUT_MS, null))
  const font = await Promise.race([openFont(() => fetch(address, { signal: AbortSignal.timeout(LIMIT_MS) })), timeout])
  if (font) document.fonts.add(font)
}

/** Loads the font in the background and uses it from the next page on: on the one being read, lines would jump. */
export async function loadLatinFont(firstPage: Promise<unknown>) {
  if ([...document.fonts].some(({ family }) => family.includes('Figtree'))) return
  const font = await openFont(async () => {
    await firstPage
    await new Promise((rest) => setTimeout(rest, REST_MS))
    return fetch(address, { priority: 'low', signal: AbortSignal.timeout(LIMIT_MS) })
  })
  if (!font) return
  const stop = onLayerOpened(() => {
    if (!isPage(layers.peek().at(-1)!)) return
    document.fonts.add(font)
    stop()
  })
}

/** From the files kept on this device, or else from the network. Null: neither has it. */
async function openFont(download: () => Promise<Response>): Promise<FontFace | null> {
  try {
    const file = (await globalThis.caches?.match(address).catch(() => null)) ?? (await download())
    if (!file.ok) return null
    return await new FontFace('Figtree', await file.arrayBuffer(), {
      weight: '400 700',
      unicodeRange: deviceLanguage() === 'en' ? `${LETTERS}, ${SIGNS}` : LETTERS,
    }).load()
  } catch {
    return null
  }
}
