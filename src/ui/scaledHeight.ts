/** How high a box is that holds text and is `pixels` high in the design: it grows with the letters that people choose. */
export const scaledHeight = (pixels: number) =>
  (pixels * Number.parseFloat(getComputedStyle(document.documentElement).fontSize)) / 16
