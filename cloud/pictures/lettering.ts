import { readFileSync } from 'node:fs'

const font = (file: string) => readFileSync(`src/ui/fonts/${file}.woff2`).toString('base64')
const face = (name: string, file: string) =>
  `@font-face{font-family:${name};font-weight:100 900;font-display:swap;src:url(data:font/woff2;base64,${font(file)})}`

// A picture brings its letters along: it may not use the fonts of the page that shows it. Safari draws it before they are
// read, and may never draw it again: without `swap` all words would be missing.
const faces = `<style>${face('Figtree', 'figtree')}${face('Montserrat', 'montserrat')}</style>`
const chinese = "'PingFang SC','Noto Sans CJK SC','Noto Sans SC','Microsoft YaHei',system-ui,sans-serif"

/** Words in the app's own typeface. */
export const lettering = (words: string) => `${faces}<g font-family="Figtree,${chinese}">${words}</g>`

/** Numbers among them. */
export const figures = (text: string | number) => `<tspan font-family="Montserrat,${chinese}">${text}</tspan>`
