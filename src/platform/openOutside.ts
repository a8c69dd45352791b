/** Opens a web address in a new tab of the browser. */
export const openOutside = (url: string) => void open(url, '_blank', 'noopener')

/** Opens another app by a link of its own scheme. Nothing happens when it is not installed. */
export const openOtherApp = (link: string) => location.assign(link)
