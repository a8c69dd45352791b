import type { GiftPanelHost } from './GiftPanelHost'

/** Shows the gift panel and effects over everything else on a page, once their code has loaded. */
export const GiftLayersSlot = ({ host }: { host: GiftPanelHost }) => {
  const content = host.layers.value?.content.value
  return content?.at === 'ready' ? <Drawn draw={content.draw} /> : null
}

// A component of its own, so that a change in the panel does not draw the page again.
const Drawn = ({ draw }: { draw: () => preact.VNode }) => draw()
