// Deprecated codes that devices still report.
const RENAMED: Record<string, string> = { iw: 'he', in: 'id', ji: 'yi' }

/** The language of the device's first preferred locale: "zh", "en", "ja" … */
export function deviceLanguage(): string {
  const code = (globalThis.navigator?.language ?? 'zh').split(/[-_]/)[0]!.toLowerCase()
  return RENAMED[code] ?? code
}
