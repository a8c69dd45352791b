/** Whether a text is longer than its box. By some fonts its lines reach a pixel or two beyond a box that holds them all. */
export const isTextCut = (words: HTMLElement) => words.scrollHeight - words.clientHeight > 5
