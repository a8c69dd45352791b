import { LocalStore } from '../../core/LocalStore'
import { find } from '../../core/services'
import { DressConfigModel } from '../../models/dress'
import { AppRequest } from '../../net/AppRequest'
import { loadWithRetries } from '../../net/loadWithRetries'
import { deviceNow } from '../../platform/serverClock'
import type { DressUp } from '../../ui/people/dressUp'

const LOAD = 'dressConfig'

const fetchDressConfig = () => AppRequest.get('/api/v1/dressup/list', { as: DressConfigModel })

/** Loads the catalogue of all that people can wear. The last one stays in use until then. */
export async function refreshDressConfig(): Promise<void> {
  const { session, dressConfig } = find('UserStore')
  const answer = session && (await loadWithRetries(session, LOAD, fetchDressConfig))
  if (answer) dressConfig.take(answer)
}

// Others may wear items that are newer than this copy of the catalogue. Every view that misses one calls this.
function reloadDressConfigIfDue() {
  const minute = new Date(deviceNow()).getMinutes()
  if (minute === (LocalStore.get('dress_config_retry_min') ?? 0)) return
  LocalStore.put('dress_config_retry_min', minute)
  find('UserStore').session?.retries.delete(LOAD)
  void refreshDressConfig()
}

function findItem<T extends { id: number }>(id: number, listOf: (config: DressConfigModel) => readonly T[]): T | null {
  if (id < 1) return null
  const config = find('UserStore').dressConfig.value
  const item = config && listOf(config).find((one) => one.id === id)
  if (!item) reloadDressConfigIfDue()
  return item ?? null
}

export const dressUp: DressUp = {
  findAvatarFrameIcon: (id) => findItem(id, (config) => config.avatarFrames)?.icon || null,
  findMedalIcon: (id) => findItem(id, (config) => config.medals)?.icon || null,
  findChatBubble: (id) => findItem(id, (config) => config.chatBubbles),
  findIntimateRelationProp: (id) => findItem(id, (config) => config.intimateRelationProps),
  get anchorMedalIcon() {
    return find('UserStore').dressConfig.value?.anchorMedalIcon || null
  },
}
