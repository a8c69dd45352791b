import { readFileSync } from 'node:fs'

const font = (file: string) => readFileSync(`src/ui/fonts/${file}.woff2`).toString('base64')
const face = (name: string, file: string) =>
  `@font-face{font-family:${name};font-weight:100 900;font-display:swap;src:url(data:font/woff2;base64,${font(file)})}`

// A picture contains its fonts: it may not use those of the page that shows it. Safari draws it before they are loaded,
// and may never draw it again: without `swap` all words would be missing.
const faces = `<style>${face('Figtree', 'figtree')}${face('Montserrat', 'montserrat')}</style>`
const chinese = "'PingFang SC','Noto Sans CJK SC','Noto Sans SC','Microsoft YaHei',system-ui,sans-serif"

/** Sets the texts of a picture in the app's typeface. */
export const lettering = (words: string) => `${faces}<g font-family="Figtree,${chinese}">${words}</g>`

/** Numbers in such a text, which have a typeface of their own. */
export const figures = (text: string | number) => `<tspan font-family="Montserrat,${chinese}">${text}</tspan>`
