import { isPage, type Layer, layers } from './layers'
import { effect, untracked } from './reactive'

/** Whether another page lies over this one. */
export function isCovered(page: Layer) {
  const pages = layers.peek().filter(isPage)
  return pages.includes(page) && pages.at(-1) !== page
}

/** Hears each time that no other page covers this one any more. */
export function onReturn(page: Layer, hear: () => void): () => void {
  let isInView = true
  return effect(() => {
    const wasInView = isInView
    isInView = layers.value.findLast(isPage) === page
    if (isInView && !wasInView) untracked(hear)
  })
}
