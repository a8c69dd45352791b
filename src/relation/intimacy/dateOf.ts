/** "2026/12/31", by this device's clock. */
export function dateOf(time: number): string {
  const day = new Date(time)
  const digits = (value: number) => String(value).padStart(2, '0')
  // `getMonth` counts from 0, hence the + 1: March gives "03".
  return `${day.getFullYear()}/${digits(day.getMonth() + 1)}/${digits(day.getDate())}`
}
