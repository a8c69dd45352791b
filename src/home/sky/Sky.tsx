import './sky.css'
import { useRef } from 'preact/hooks'
import type { BalloonField, FieldBalloon } from './BalloonField'
import { HomeBalloonBubble } from './HomeBalloonBubble'
import { isWithin } from './isWithin'

/** The balloons, far ones behind near ones. */
export function Sky({ field, onCatch, onMiss }: Props) {
  const sky = useRef<HTMLDivElement>(null)
  const balloons = field.balloons.value.toSorted((one, other) => one.scale - other.scale)
  const pointedAt = onMiss && (field.staying.find(canBePointedAt) ?? field.staying[0])
  const boxes = () => [...sky.current!.children] as HTMLElement[]

  // Where two overlap the farther one is meant: it is the harder one to hit.
  const tap = ({ clientX: x, clientY: y, detail }: MouseEvent) => {
    if (detail === 0) return // from the keyboard: the balloon handles it itself
    const at = boxes().findIndex((box) => isWithin(box, x, y))
    if (at >= 0) onCatch(balloons[at]!, boxes()[at]!)
    else onMiss?.(x, y)
  }

  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: for keys, each balloon is a button.
    <div ref={sky} class={`sky ${onMiss ? 'z-1' : ''}`} onClick={tap}>
      {balloons.map((balloon, at) => (
        <HomeBalloonBubble
          key={balloon.id}
          balloon={balloon}
          isPointedAt={balloon === pointedAt}
          onTap={() => onCatch(balloon, boxes()[at]!)}
        />
      ))}
    </div>
  )
}

/** Near enough, and not hidden by the words of the hint below. */
const canBePointedAt = ({ scale, y }: FieldBalloon) => scale >= 0.7 && y < 200

interface Props {
  field: BalloonField
  onCatch: (balloon: FieldBalloon, box: HTMLElement) => void
  /** Given while the first hint shows: the balloons then lie over all else, and a hand points at one. */
  onMiss: ((x: number, y: number) => void) | null
}

/** Taps any balloon, for who has tapped the hint. */
export function tapSomeBalloon() {
  const staying = document.querySelectorAll<HTMLElement>('.sky-balloon[data-leaving="false"]')
  staying[Math.floor(Math.random() * staying.length)]?.click()
}
