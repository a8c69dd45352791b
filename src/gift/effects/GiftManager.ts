import { logDebug, logError, logWarning } from '../../core/log'
import { findOrNull, provide } from '../../core/services'
import type { EffectInfoModel } from '../../models/gift'
import { shareAnswer } from '../../net/shareAnswer'
import { Tries } from '../../net/Tries'
import { directories } from '../../platform/files'
import { fetchEffectResourceConfig } from '../giftApi'
import { DownloadManager, type DownloadTask } from './DownloadManager'

const TAG = 'GiftManager'
const DIRECTORY = `${directories.documents}/giftEffect`
const RELOAD_MS = 60_000
/** An empty list is asked for this often; then there are no effects until the next start, or until the network is back. */
const MOST_EMPTY_RELOADS = 3

/** The animations of all gifts: their list, and their video files on this device. */
export class GiftManager {
  private effects = new Map<number, EffectInfoModel>()
  private downloads = new DownloadManager()
  private readonly emptyReloads = new Tries(MOST_EMPTY_RELOADS)
  private lastFetchTime: number | null = null

  /** What is known of an effect; null when there is none by this id. */
  async getEffect(id: number): Promise<EffectInfoModel | null> {
    while (this.effects.size === 0) {
      if (!this.emptyReloads.areLeft) return null
      this.emptyReloads.use()
      await this.reload()
    }
    const known = this.effects.get(id)
    if (known) return known
    if (this.lastFetchTime !== null && performance.now() - this.lastFetchTime < RELOAD_MS) {
      logWarning('礼物资源不存在，但距离上次获取时间小于1分钟，忽略重新获取', TAG)
      return null
    }
    logError('礼物资源不存在，尝试重新获取', TAG)
    await this.reload()
    return this.effects.get(id) ?? null
  }

  /** Loads the list of effects, and then downloads their files one after the other. */
  reload = shareAnswer(() => this.loadResources())

  async getEffectFile(id: number): Promise<Blob> {
    const effect = this.effects.get(id)
    if (!effect) throw new Error(`Effect not found: ${id}`)
    const file = await this.downloads.download(taskOf(effect))
    if (!file) throw new Error('Download failed or MD5 verification failed')
    return file
  }

  private async loadResources() {
    const { isSuccess, data } = await fetchEffectResourceConfig()
    if (!isSuccess) return
    const all = data ?? []
    logDebug(`preload gift resources ${all.length}`, TAG)
    for (const effect of all) this.effects.set(effect.id, effect)
    this.lastFetchTime = performance.now()
    void this.downloadAll(all)
  }

  private async downloadAll(all: readonly EffectInfoModel[]) {
    const count = await this.downloads.downloadBatch(all.map(taskOf))
    logDebug(`GiftManager batch download completed: ${count}/${all.length} successful`, TAG)
  }
}

/** The name of a file: "12_rose.mp4". */
const effectFileName = ({ id, animUrl }: EffectInfoModel) => `${id}_${animUrl.replace(/\/+$/, '').split('/').at(-1)}`

const taskOf = (effect: EffectInfoModel): DownloadTask => ({
  url: effect.animUrl,
  path: `${DIRECTORY}/${effectFileName(effect)}`,
  md5: effect.animMd5,
})

/** The one `GiftManager` of the app, created when it is first needed. */
export function giftManager(): GiftManager {
  const known = findOrNull('GiftManager')
  if (known) return known
  const manager = new GiftManager()
  provide('GiftManager', manager)
  return manager
}
