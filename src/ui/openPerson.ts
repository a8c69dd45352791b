import { layers } from '../core/layers'
import { navigateTo } from '../core/navigation'

/** Opens somebody's page, also over the page of somebody else. `scene` tells where it was asked for. */
export function openPerson(userId: number, scene?: string) {
  const top = layers.peek().at(-1)
  if (top?.path === '/personal' && top.arguments === userId) return
  const parameters = scene ? { scene } : undefined
  void navigateTo('/personal', { arguments: userId, parameters, preventDuplicates: false })
}
