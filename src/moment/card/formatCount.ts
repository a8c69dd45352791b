/** At most three digits: from 1000 on it reads "999+". */
export const formatCount = (count: number) => (count > 999 ? '999+' : String(count))
