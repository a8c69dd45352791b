const twoDigits = (value: number) => String(value).padStart(2, '0')

/** A time in the person's own zone, by a pattern such as "yyyy年MM月dd日 HH:mm:ss". */
export function formatEpochMillis(ms: number, pattern: string): string {
  const time = new Date(ms)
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
