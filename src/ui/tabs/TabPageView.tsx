import './pages.css'
import { type ComponentChildren, toChildArray } from 'preact'
import { useLayoutEffect, useRef, useState } from 'preact/hooks'
import { PageMotion } from './PageMotion'
import type { TabController } from './TabController'

interface Props {
  tabs: TabController
  /** One page for each tab. It is drawn when it is first seen, and kept from then on. */
  children: ComponentChildren
  /**
   * For pages that scroll together with the header above them: how much of it stays when it has folded.
   * Without it each page fills the view and scrolls by itself.
   */
  pinnedHeight?: number
}

/** Pages side by side that move under the finger. */
export function TabPageView({ tabs, children, pinnedHeight }: Props) {
  const view = useRef<HTMLDivElement>(null)
  const [seen, setSeen] = useState<readonly number[]>([tabs.index.peek()])

  useLayoutEffect(() => {
    const onSeen = (...pages: number[]) =>
      setSeen((before) => (pages.every((at) => before.includes(at)) ? before : [...before, ...pages]))
    const motion = new PageMotion(view.current!, tabs, { onSeen, pinnedHeight })
    return () => motion.dispose()
  }, [tabs, pinnedHeight])

  return (
    <div ref={view} class={`tab-pages ${pinnedHeight === undefined ? '' : 'shares-scroll'}`}>
      {toChildArray(children).map((page, at) => (
        <div key={at} class="tab-page" role="tabpanel" inert={at !== tabs.index.value}>
          {seen.includes(at) && page}
        </div>
      ))}
    </div>
  )
}
