import { useLayoutEffect, useRef } from 'preact/hooks'
import { logError } from '../../core/log'
import { VapPlayer } from '../../platform/effects/VapPlayer'
import type { GiftEffectPlayer } from './GiftEffectPlayer'

/** Where the effects of one place are seen. Touches go through it. */
export function GiftEffectPlayerView({ player }: { player: GiftEffectPlayer }) {
  const canvas = useRef<HTMLCanvasElement>(null)
  useLayoutEffect(() => {
    try {
      return player.onViewReady(new VapPlayer(canvas.current!))
    } catch (error) {
      logError(`VapView error event: ${error}`, 'GiftEffectPlayer')
    }
  }, [player])
  return (
    <canvas
      ref={canvas}
      class={`pointer-events-none absolute inset-0 size-full ${player.playing.value ? '' : 'invisible'}`}
      data-name="gift_effect"
      aria-hidden
    />
  )
}
