import { navigateTo } from '../../core/navigation'

/** Opens somebody's page. `scene` tells where it was asked for. */
export function openPerson(userId: number, scene?: string) {
  void navigateTo('/personal', { arguments: userId, parameters: scene ? { scene } : undefined })
}
