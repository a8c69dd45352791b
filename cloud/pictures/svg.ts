/** An SVG picture with this content. */
export const svg = (width: number, height: number, content: string, scale = 1) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width * scale}" height="${height * scale}" viewBox="0 0 ${width} ${height}">${content}</svg>`

/** A gradient from the top down, or turned by an angle. */
export const gradient = (id: string, colors: readonly string[], turn = 90) =>
  `<linearGradient id="${id}" gradientTransform="rotate(${turn} .5 .5)">${colors
    .map((color, at) => `<stop offset="${at / (colors.length - 1)}" stop-color="${color}"/>`)
    .join('')}</linearGradient>`

/** A small star with four points. */
export const spark = (x: number, y: number, size: number, fill: string) =>
  `<path d="M0-1Q.15-.15 1 0 .15.15 0 1-.15.15-1 0-.15-.15 0-1z" transform="translate(${x} ${y}) scale(${size})" fill="${fill}"/>`

/** The same thing several times around a centre; angles in degrees, 0 at the top. */
export const around = (x: number, y: number, angles: readonly number[], thing: (at: number) => string) =>
  angles.map((angle, at) => `<g transform="rotate(${angle} ${x} ${y})">${thing(at)}</g>`).join('')

/** The outline of a star around 0, its first point on top. */
export function star(points: number, inner: number, outer: number): string {
  const corners = Array.from({ length: points * 2 }, (_, at) => {
    const size = at % 2 ? inner : outer
    const angle = (Math.PI * at) / points
    return `${(size * Math.sin(angle)).toFixed(1)} ${(-size * Math.cos(angle)).toFixed(1)}`
  })
  return `M${corners.join('L')}z`
}

/** Draws something several times. */
export const times = (count: number, draw: (at: number) => string) =>
  Array.from({ length: count }, (_, at) => draw(at)).join('')

/** A light that fades out from its middle. */
export const glow = (id: string, colour: string, opacity = 0.8) =>
  `<radialGradient id="${id}"><stop stop-color="${colour}" stop-opacity="${opacity}"/><stop offset="1" stop-color="${colour}" stop-opacity="0"/></radialGradient>`
