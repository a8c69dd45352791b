import './bar.css'
import type { ComponentChildren } from 'preact'
import { useLayoutEffect, useRef } from 'preact/hooks'
import { effect } from '../../core/reactive'
import { AppImage } from '../picture/AppImage'
import type { TabController } from './TabController'

/** The row of tabs over a `TabPageView`. Sizes, colours and the wave follow the finger that moves the pages. */
export function WaveTabBar({
  tabs,
  labels,
  size = 16,
  selectedSize = size,
  isPills = false,
  indicator = 'assets/images/common/tab_indicator_wave_lvl1.png',
  align = 'start',
  note,
  class: look = 'h-48',
}: Props) {
  const row = useRef<HTMLDivElement>(null)
  const track = useRef<HTMLDivElement>(null)
  const wave = useRef<HTMLDivElement>(null)

  useLayoutEffect(() => {
    const buttons = [...row.current!.querySelectorAll<HTMLElement>('.tab')]
    const fitLabels = () => {
      const { style, clientWidth } = row.current!
      const end = clientWidth - Number.parseFloat(getComputedStyle(row.current!).paddingRight)
      style.setProperty('--fit', '1')
      const [first, last] = [buttons[0]!, buttons.at(-1)!]
      const share = (end - first.offsetLeft) / (last.offsetLeft + last.offsetWidth - first.offsetLeft)
      // Where even small labels would not fit, they keep their size, and the row moves.
      style.setProperty('--fit', String(share < SMALLEST ? 1 : Math.min(1, share)))
      // A wave under the last tab that is wider than its label must not make the row scroll.
      if (track.current) track.current.style.width = `${Math.max(clientWidth, last.offsetLeft + last.offsetWidth)}px`
    }
    const follow = () => {
      const position = tabs.position.value
      buttons.forEach((button, at) => {
        const near = Math.max(0, 1 - Math.abs(position - at))
        button.style.setProperty('--near', String(near))
        button.style.fontWeight = near > 0.5 ? '600' : ''
      })
      const middleOf = (at: number) => buttons[at]!.offsetLeft + buttons[at]!.offsetWidth / 2
      const from = Math.min(Math.floor(position), buttons.length - 1)
      const to = Math.min(from + 1, buttons.length - 1)
      const middle = middleOf(from) + (middleOf(to) - middleOf(from)) * (position - from)
      if (wave.current) wave.current.style.transform = `translateX(${middle}px)`
      row.current!.scrollLeft = middle - row.current!.clientWidth / 2
    }
    let stop = () => {}
    // It also tells the first size, right before the first frame: asked earlier, the browser would lay out all twice.
    const observer = new ResizeObserver(() => {
      fitLabels()
      stop()
      stop = effect(follow)
    })
    observer.observe(row.current!)
    return () => {
      stop()
      observer.disconnect()
    }
  }, [tabs, labels.length])

  return (
    <div
      ref={row}
      class={`tab-row ${isPills ? 'is-pills' : ''} ${look}`}
      data-align={align}
      role="tablist"
      style={{
        '--size': `${size / 16}rem`,
        '--growth': selectedSize / size,
        // A chosen label grows to the right, into space that is kept for it.
        '--side': selectedSize > size ? 'start' : 'center',
      }}
    >
      {labels.map((label, at) => (
        <button
          type="button"
          key={label}
          class="tab"
          role="tab"
          aria-selected={tabs.index.value === at}
          onClick={() => tabs.select(at)}
        >
          <span class="tab-label" data-label={label}>
            <span>{label}</span>
            {note && <span class="tab-note">{note(at)}</span>}
          </span>
        </button>
      ))}
      {!isPills && (
        <div ref={track} class="tab-track">
          <div ref={wave} class="tab-wave">
            <AppImage source={indicator} height={8} />
          </div>
        </div>
      )}
    </div>
  )
}

/** Labels shrink to this share of their size before the row scrolls. */
const SMALLEST = 0.65

interface Props {
  tabs: TabController
  labels: readonly string[]
  /** The size of a label, and the one it grows to when it is chosen. */
  size?: number
  selectedSize?: number
  /** Outlined labels in place of a picture under the chosen one. */
  isPills?: boolean
  indicator?: string
  align?: 'start' | 'center' | 'fill'
  /** Stands at the upper right of a label: a count. */
  note?: (at: number) => ComponentChildren
  class?: string
}
