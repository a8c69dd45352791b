import { useLayoutEffect } from 'preact/hooks'
import { logError } from '../../core/log'
import { effect } from '../../core/reactive'
import { VapPlayer } from '../../platform/effects/VapPlayer'
import type { GiftEffectPlayer } from './GiftEffectPlayer'

/**
 * The canvas on which gift effects play. It lies over the whole app, since a gift may be given from a sheet over the
 * page. Touches go through it.
 */
export function GiftEffectPlayerView({ player }: { player: GiftEffectPlayer }) {
  useLayoutEffect(() => {
    const canvas = document.createElement('canvas')
    canvas.className = 'pointer-events-none absolute inset-0 size-full'
    canvas.dataset.name = 'gift_effect'
    canvas.ariaHidden = 'true'
    document.getElementById('app')!.append(canvas)
    const stopShowing = effect(() => void canvas.classList.toggle('invisible', !player.playing.value))
    const stopPlaying = startPlaying(canvas, player)
    return () => {
      stopPlaying?.()
      stopShowing()
      canvas.remove()
    }
  }, [player])
  return null
}

function startPlaying(canvas: HTMLCanvasElement, player: GiftEffectPlayer) {
  try {
    return player.onViewReady(new VapPlayer(canvas))
  } catch (error) {
    logError(`VapView error event: ${error}`, 'GiftEffectPlayer')
  }
}
