/** Colours the phone's status bar. Call the result to get the former colour back. */
export function paintStatusBar(colour: string): () => void {
  const place = document.querySelector<HTMLMetaElement>('meta[name="theme-color"]')
  const before = place?.content ?? ''
  if (place) place.content = colour
  return () => {
    if (place) place.content = before
  }
}
