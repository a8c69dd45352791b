import './layers.css'
import { useEffect, useMemo, useRef } from 'preact/hooks'
import { isPage, layers } from '../../core/layers'
import type { Slot } from '../../core/Slot'
import { watchKeyboard } from '../input/keyboard'
import { Page } from '../Page'
import { askBeforeUnload } from './askToLose'
import { ignoreStrayTaps } from './ignoreStrayTaps'
import { keepFocus } from './keepFocus'
import { Overlay } from './Overlay'
import { type ShownLayer, ShownLayers } from './ShownLayers'
import { SlotView } from './SlotView'
import { useDialogName, useLayerFocus, usePageFocus, useWindowScroll } from './useLayerFocus'
import { watchKeys } from './watchKeys'

/** Draws the stack of pages, sheets and dialogs. */
export function LayersView() {
  const shown = useMemo(() => new ShownLayers(), [])
  useEffect(() => () => shown.dispose(), [shown])
  useEffect(watchKeyboard, [])
  useEffect(ignoreStrayTaps, [])
  useEffect(askBeforeUnload, [])
  useEffect(watchKeys, [])
  useEffect(keepFocus, [])
  return (
    <div class="layers">
      {shown.all.value.map((one) => (
        <LayerView key={one.layer.id} shown={one} isCovered={shown.isCovered(one)} />
      ))}
    </div>
  )
}

function LayerView({ shown: { layer, phase, height }, isCovered }: { shown: ShownLayer; isCovered: boolean }) {
  const element = useRef<HTMLElement>(null)
  const look = layer.route.look ?? 'page'
  const isTop = layers.value.at(-1) === layer
  useWindowScroll(element, look)
  useLayerFocus(element, isTop, look === 'page')
  useDialogName(element, look === 'page')
  usePageFocus(element, look === 'page' && layer.slot.content.value.at === 'ready')
  // A screen reader finds its way by landmarks: a page is the main one, and the bars in it are none of their own.
  const Place = (look === 'page' ? 'main' : 'section') as 'section'
  return (
    <Place
      ref={element}
      class={`layer is-${phase} ${isCovered ? 'is-covered' : ''}`}
      style={{ zIndex: height }}
      data-look={look}
      data-name={layer.name}
      data-transition={look === 'page' ? (layer.route.transition ?? 'slide') : 'none'}
      inert={!isTop}
      tabIndex={-1}
      role={look === 'page' ? undefined : 'dialog'}
    >
      {look === 'page' ? <PageView slot={layer.slot} /> : <Overlay layer={layer} look={look} />}
    </Place>
  )
}

/** Until its code is there, a page brings no bar of its own: it gets one with a way back, unless it is the only page. */
function PageView({ slot }: { slot: Slot }) {
  const view = <SlotView slot={slot} />
  if (slot.content.value.at === 'ready') return view
  return <Page showBack={layers.value.filter(isPage).length > 1}>{view}</Page>
}
