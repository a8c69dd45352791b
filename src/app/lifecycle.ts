import { LocalStore } from '../core/LocalStore'
import { effect, reactive } from '../core/reactive'
import { setAnalyticsUserProperties, trackEvent, trackedTime } from '../core/tracking'
import { type LifecycleState, listenLifecycle } from '../platform/lifecycle'
import { deviceNow, serverNow } from '../platform/serverClock'

/** Whether the app is in front: `resumed`, or not. */
export const currentLifecycleState = reactive<LifecycleState>('inactive')

/** Keeps `currentLifecycleState` true, stores when the person came and went, and passes each change on. */
export function watchLifecycle(onChange: (state: LifecycleState) => void) {
  listenLifecycle((state) => {
    currentLifecycleState.value = state
    if (state === 'paused' || state === 'inactive') {
      LocalStore.put('app_paused_time', deviceNow())
      setAnalyticsUserProperties({ last_active_time: trackedTime(serverNow()) })
    }
    if (state === 'resumed') LocalStore.put('app_resumed_time', deviceNow())
    onChange(state)
  })
}

/** Reports `app_start` and `app_end` to the statistics, with the time between them. */
export function trackAppStartAndEnd(): () => void {
  let since: number | null = null
  return effect(() => {
    const state = currentLifecycleState.value
    if (state === 'resumed' && since === null) {
      since = performance.now()
      trackEvent('app_start')
    } else if ((state === 'paused' || state === 'detached') && since !== null) {
      trackEvent('app_end', { duration: Math.round((performance.now() - since) / 1000) })
      since = null
    }
  })
}
