/**
 * Sets something in motion now or, where another page lies over it, once it is seen. A browser that is asked to move
 * what it does not draw leaves that to the page, which is busy at each frame from then on, whatever is on top.
 */
export function whenSeen(element: HTMLElement, run: () => void): () => void {
  if (element.checkVisibility?.()) {
    run()
    return () => {}
  }
  const sight = new IntersectionObserver(([entry]) => {
    if (!entry!.isIntersecting) return
    sight.disconnect()
    run()
  })
  sight.observe(element)
  return () => sight.disconnect()
}
