/** The bar of the phone over the app takes the app's colour; a light one gets dark signs from the phone. */
export function paintStatusBar(colour: string): () => void {
  const place = document.querySelector<HTMLMetaElement>('meta[name="theme-color"]')
  const before = place?.content ?? ''
  if (place) place.content = colour
  return () => {
    if (place) place.content = before
  }
}
