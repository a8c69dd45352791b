/** A text about so many days or months: English has another word for one. */
export const inDays = (text: string, days: number) => (days === 1 ? text.replace(/\b(day|month)s\b/, '$1') : text)
