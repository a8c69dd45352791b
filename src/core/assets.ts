import { deviceLanguage } from './translations/language'

/**
 * Pictures are named by path, also inside messages; what is drawn for them lies beside it as SVG. The address tells
 * which version of them is meant: so it can be kept for good.
 */
export function assetUrl(path: string): string {
  const drawn = path.replace(/\.(png|json)$/, '.svg')
  return atHand[drawn] ?? `${import.meta.env.BASE_URL}${drawn}?${import.meta.env.VITE_PICTURES}`
}

const atHand: Record<string, string> = {}

/** Takes pictures that came with code, by where they lie, and spares the requests for them. */
export function takePictures(urls: Readonly<Record<string, string>>) {
  for (const [file, url] of Object.entries(urls)) atHand[file.replace('/public/', '')] = url
}

/** The browser forgets how to draw a picture that nobody holds, and reads it anew. */
const held: Record<string, HTMLImageElement> = {}

/** Has the app's own pictures here before they are drawn: one that comes later than its place does flickers. */
export function bringPictures(...paths: string[]) {
  for (const path of paths) held[path] ??= Object.assign(new Image(), { src: assetUrl(path) })
}

/** The path of a picture that has words in it, for the person's language. */
export function localizedAssetPath(path: string): string {
  const language = deviceLanguage()
  if (language !== 'en' && language !== 'ja') return path
  const name = path.slice(path.lastIndexOf('/') + 1)
  const dot = name.lastIndexOf('.')
  const end = dot > 0 ? path.length - name.length + dot : path.length
  return `${path.slice(0, end)}_${language}${path.slice(end)}`
}
