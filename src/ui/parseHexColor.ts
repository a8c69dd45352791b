/** A colour that the server wrote, RRGGBB or AARRGGBB with or without "#", for CSS; null for anything else. */
export function parseHexColor(text: string): string | null {
  const [, alpha = 'ff', color] = /^#?([0-9a-f]{2})?([0-9a-f]{6})$/i.exec(text) ?? []
  return color ? `#${color}${alpha}` : null
}
