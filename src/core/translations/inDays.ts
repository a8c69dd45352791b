/** Turns "days" and "months" into the singular when there is one: "1 day left". */
export const inDays = (text: string, days: number) => (days === 1 ? text.replace(/\b(day|month)s\b/, '$1') : text)
