/** Opens an address outside the app. */
export const openOutside = (url: string) => void open(url, '_blank', 'noopener')
