import { useLayoutEffect } from 'preact/hooks'
import { logError } from '../../core/log'
import { effect } from '../../core/reactive'
import { VapPlayer } from '../../platform/effects/VapPlayer'
import type { GiftEffectPlayer } from './GiftEffectPlayer'

/**
 * Where the effects of one place are seen: over the whole app, as a gift may be given from a sheet over that place.
 * Touches go through it.
 */
export function GiftEffectPlayerView({ player }: { player: GiftEffectPlayer }) {
  useLayoutEffect(() => {
    const canvas = document.createElement('canvas')
    canvas.className = 'pointer-events-none absolute inset-0 size-full'
    canvas.dataset.name = 'gift_effect'
    canvas.ariaHidden = 'true'
    document.getElementById('app')!.append(canvas)
    const stopShowing = effect(() => void canvas.classList.toggle('invisible', !player.playing.value))
    const leave = showOn(canvas, player)
    return () => {
      leave?.()
      stopShowing()
      canvas.remove()
    }
  }, [player])
  return null
}

function showOn(canvas: HTMLCanvasElement, player: GiftEffectPlayer) {
  try {
    return player.onViewReady(new VapPlayer(canvas))
  } catch (error) {
    logError(`VapView error event: ${error}`, 'GiftEffectPlayer')
  }
}
