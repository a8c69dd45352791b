import './OutsidePage.css'
import { render, type VNode } from 'preact'

/** Lays a page of another company's app over ours. The answer takes it away. */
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
