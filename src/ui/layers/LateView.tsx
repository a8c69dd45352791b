import { useEffect, useMemo } from 'preact/hooks'
import type { Controller } from '../../core/Controller'
import { type Load, Slot } from '../../core/Slot'
import { Drawn } from './SlotView'

interface Props<Input> {
  load: Load<Input>
  input: Input
}

/** For what lies over the pages: nothing is there until its code has come, and nothing waits for it. */
export function LateView<Input>({ load, input }: Props<Input>) {
  const slot = useMemo(() => new Slot<Controller, Input>(load, input), [load, input])
  useEffect(() => () => slot.dispose(), [slot])
  const content = slot.content.value
  return content.at === 'ready' ? <Drawn draw={content.draw} /> : null
}
