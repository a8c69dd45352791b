import { useEffect, useMemo } from 'preact/hooks'
import type { Controller } from '../../core/Controller'
import { type Load, Slot } from '../../core/Slot'
import { Drawn } from './SlotView'

interface Props<Input> {
  load: Load<Input>
  input: Input
}

/** Loads the code of a view and shows nothing until it is there. For what lies over the pages. */
export function LazyView<Input>({ load, input }: Props<Input>) {
  const slot = useMemo(() => new Slot<Controller, Input>(load, input), [load, input])
  useEffect(() => () => slot.dispose(), [slot])
  const content = slot.content.value
  return content.at === 'ready' ? <Drawn draw={content.draw} /> : null
}
