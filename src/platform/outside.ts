/** Opens an address outside the app. */
export const openOutside = (url: string) => void open(url, '_blank', 'noopener')

/** Leads to another app by a link that only it knows. Without that app nothing happens. */
export const openOtherApp = (link: string) => location.assign(link)
