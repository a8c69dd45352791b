import './OutsidePage.css'
import { render, type VNode } from 'preact'

/** Shows a page that belongs to another app, such as WeChat, over ours. Call the result to close it. */
export function showOutsidePage(page: VNode): () => void {
  const place = document.createElement('div')
  const ours = document.getElementById('root')!
  ours.after(place)
  ours.inert = true
  render(page, place)
  return () => {
    render(null, place)
    place.remove()
    ours.inert = document.querySelector('.outside-page') !== null
  }
}
