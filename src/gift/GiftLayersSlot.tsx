import type { GiftPanelHost } from './GiftPanelHost'

/** The place of panel and effects on a page; empty until their code has come. It lies over everything else there. */
export const GiftLayersSlot = ({ host }: { host: GiftPanelHost }) => {
  const content = host.layers.value?.content.value
  return content?.at === 'ready' ? <Drawn draw={content.draw} /> : null
}

// A component of its own: what the layers read draws them again, not the page.
const Drawn = ({ draw }: { draw: () => preact.VNode }) => draw()
