import { deviceLanguage } from './translations/language'

/**
 * Pictures are named by path, also inside messages; what is drawn for them lies beside it as SVG. The address tells
 * which version of them is meant: so it can be kept for good.
 */
export const assetUrl = (path: string) =>
  `${import.meta.env.BASE_URL}${path.replace(/\.(png|json)$/, '.svg')}?${import.meta.env.VITE_PICTURES}`

/** Has the app's own pictures here before they are drawn: one that comes later than its place does flickers. */
export function bringPictures(...paths: string[]) {
  for (const path of paths) new Image().src = assetUrl(path)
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
