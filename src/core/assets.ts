import { deviceLanguage } from './translations/language'

/**
 * The address of one of the app's own pictures. The server and messages name them as PNG or JSON; here they are SVG.
 * The address holds their version, so that browsers may keep it for good.
 */
export function assetUrl(path: string): string {
  const drawn = path.replace(/\.(png|json)$/, '.svg')
  return bundled[drawn] ?? `${import.meta.env.BASE_URL}${drawn}?${import.meta.env.VITE_PICTURES}`
}

const bundled: Record<string, string> = {}

/** For pictures that are part of the code, by their path in the project: they need no request. */
export function registerBundledPictures(urls: Readonly<Record<string, string>>) {
  for (const [file, url] of Object.entries(urls)) bundled[file.replace('/public/', '')] = url
}

/** Holds on to the pictures: the browser would drop the decoded ones, and decode them again. */
const held: Record<string, HTMLImageElement> = {}

export const preloadedPictures = () => Object.values(held)

/** Loads some of the app's own pictures before they are shown, since late ones flicker. */
export function preloadPictures(...paths: string[]) {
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
