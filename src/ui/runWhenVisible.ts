/**
 * Runs `run` now or, where another page covers the element, once it can be seen. For starting animations: one that
 * starts in a covered page stays on the main thread, and keeps the page on top busy at each frame.
 */
export function runWhenVisible(element: HTMLElement, run: () => void): () => void {
  if (element.checkVisibility?.()) {
    run()
    return () => {}
  }
  const observer = new IntersectionObserver(([entry]) => {
    if (!entry!.isIntersecting) return
    observer.disconnect()
    run()
  })
  observer.observe(element)
  return () => observer.disconnect()
}
