import { LocalStore } from '../core/LocalStore'
import { reactive } from '../core/reactive'
import { setAnalyticsUserProperties } from '../core/tracking'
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
