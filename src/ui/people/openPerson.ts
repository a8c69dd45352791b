import { layers } from '../../core/layers'
import { navigateTo } from '../../core/navigation'
import { routeUserId } from '../../core/routeIdArgument'

/** Opens somebody's page, also over the page of somebody else. `scene` tells where it was asked for. */
export function openPerson(userId: number, scene?: string) {
  const top = layers.peek().at(-1)
  if (top?.path === '/personal' && routeUserId(top) === userId) return
  const parameters = scene ? { scene } : undefined
  void navigateTo('/personal', { arguments: userId, parameters, preventDuplicates: false })
}
