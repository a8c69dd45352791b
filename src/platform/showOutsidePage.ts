import './OutsidePage.css'
import { render, type VNode } from 'preact'

/**
 * Shows a page that belongs to another app, such as WeChat, over ours. Call the result to close it. The focus goes there,
 * and back to the button that has led there.
 */
export function showOutsidePage(page: VNode): () => void {
  const place = document.createElement('div')
  const ours = document.getElementById('root')!
  const before = document.activeElement
  ours.after(place)
  ours.inert = true
  render(page, place)
  const shown = place.firstElementChild as HTMLElement
  shown.tabIndex = -1
  shown.focus({ preventScroll: true, focusVisible: false })
  return () => {
    render(null, place)
    place.remove()
    ours.inert = document.querySelector('.outside-page') !== null
    if (before instanceof HTMLButtonElement) before.focus({ preventScroll: true, focusVisible: false })
  }
}
