import { useRef } from 'preact/hooks'
import type { BalloonField, FieldBalloon } from './BalloonField'
import { HomeBalloonBubble } from './HomeBalloonBubble'

interface Props {
  field: BalloonField
  onCatch: (balloon: FieldBalloon, box: HTMLElement) => void
}

/** As if a finger had found one. */
export function tapSomeBalloon() {
  const staying = document.querySelectorAll<HTMLElement>('.sky-balloon[data-leaving="false"]')
  staying[Math.floor(Math.random() * staying.length)]?.click()
}

/** The balloons, far ones behind near ones. */
export function Sky({ field, onCatch }: Props) {
  const sky = useRef<HTMLDivElement>(null)
  const balloons = field.balloons.value.toSorted((one, other) => one.scale - other.scale)
  const boxes = () => [...sky.current!.children] as HTMLElement[]

  // Where two overlap the farther one is meant: it is the harder one to hit.
  const tap = ({ clientX: x, clientY: y, detail }: MouseEvent) => {
    if (detail === 0) return // a key, which a balloon hears itself
    const at = boxes().findIndex((box) => {
      const { left, right, top, bottom } = box.getBoundingClientRect()
      return x >= left && x <= right && y >= top && y <= bottom
    })
    if (at >= 0) onCatch(balloons[at]!, boxes()[at]!)
  }

  return (
    <div ref={sky} class="absolute inset-0 top-[env(safe-area-inset-top)]" onClick={tap}>
      {balloons.map((balloon, at) => (
        <HomeBalloonBubble key={balloon.id} balloon={balloon} onTap={() => onCatch(balloon, boxes()[at]!)} />
      ))}
    </div>
  )
}
