/** A text about so many days: English has another word for one. */
export const inDays = (text: string, days: number) => (days === 1 ? text.replace(/\bdays\b/, 'day') : text)
