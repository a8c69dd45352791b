import './webPage.css'
import { useLayoutEffect, useRef } from 'preact/hooks'
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import type { WebFrame } from '../../platform/webFrame'
import { AppNavBar } from '../../ui/AppNavBar'
import { WebPageController } from './WebPageController'

export default screen(
  (page: Layer) => new WebPageController(page),
  (web) => <WebPage web={web} />,
)

const WebPage = ({ web }: { web: WebPageController }) => (
  <div class="flex h-full flex-col">
    {web.hasBar.value && <AppNavBar title={web.title.value} onBack={web.goBack} />}
    <div class="relative min-h-0 flex-1">
      {web.frame.value && <Frame frame={web.frame.value} />}
      {web.isLoading.value && <div class="web-progress" role="progressbar" />}
    </div>
  </div>
)

// The frame is put there once: moved in the page it would load again.
function Frame({ frame }: { frame: WebFrame }) {
  const box = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => box.current!.replaceChildren(frame.element), [frame])
  return <div ref={box} class="web-frame" />
}
