const twoDigits = (value: number) => String(value).padStart(2, '0')

/** A time in milliseconds as a date; null for numbers from the server that can be none: its year needs four digits. */
export function dateOf(ms: number): Date | null {
  const date = new Date(ms)
  return date.getFullYear() >= 1000 && date.getFullYear() <= 9999 ? date : null
}

/** A time in the person's own zone, by a pattern such as "yyyy年MM月dd日 HH:mm:ss"; empty where it is none. */
export function formatEpochMillis(ms: number, pattern: string): string {
  const time = dateOf(ms)
  if (!time) return ''
  const parts: Record<string, string> = {
    yyyy: String(time.getFullYear()),
    MM: twoDigits(time.getMonth() + 1),
    dd: twoDigits(time.getDate()),
    HH: twoDigits(time.getHours()),
    mm: twoDigits(time.getMinutes()),
    ss: twoDigits(time.getSeconds()),
  }
  return pattern.replace(/yyyy|MM|dd|HH|mm|ss/g, (part) => parts[part]!)
}
