import { LocalStore } from '../core/LocalStore'
import { effect, reactive } from '../core/reactive'
import { setAnalyticsUserProperties, trackEvent } from '../core/tracking'
import { type LifecycleState, listenLifecycle } from '../platform/lifecycle'

/** Whether the app is in front. */
export const currentLifecycleState = reactive<LifecycleState>('inactive')

/** Notes when the person comes and goes, and passes it on. */
export function watchLifecycle(hear: (state: LifecycleState) => void) {
  listenLifecycle((state) => {
    currentLifecycleState.value = state
    if (state === 'paused' || state === 'inactive') {
      LocalStore.put('app_paused_time', Date.now())
      setAnalyticsUserProperties({ last_active_time: new Date().toISOString() })
    }
    if (state === 'resumed') LocalStore.put('app_resumed_time', Date.now())
    hear(state)
  })
}

/** Tells the statistics of each stay in the app, and how long it was. */
export function trackStays(): () => void {
  let since: number | null = null
  return effect(() => {
    const state = currentLifecycleState.value
    if (state === 'resumed' && since === null) {
      since = Date.now()
      trackEvent('app_start')
    } else if ((state === 'paused' || state === 'detached') && since !== null) {
      trackEvent('app_end', { duration: Math.round((Date.now() - since) / 1000) })
      since = null
    }
  })
}
