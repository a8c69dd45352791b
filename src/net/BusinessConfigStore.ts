/*
 * Loads a configuration from the server through a file on the device. A download is written to
 * that file and then read back, so fresh and kept copies pass the same checks. Reading
 * `intimacyRuleImg` starts the loading, within a limited number of tries; a failure falls back to
 * what is known and sets a timer for another attempt.
 */
import { logError } from '../core/log'
import { serverValue } from '../core/serverValue'
import { find } from '../core/services'
import { mediaUrl } from '../core/settings'
import { CosBusinessModel } from '../models/businessConfig'
import { isObject } from '../models/fieldTypes'
import { readJson } from '../models/json'
import { directories } from '../platform/files'
import { Tries } from './Tries'

const TAG = 'cos_business'
const MOST_TRIES = 3
const RETRY_MS = 5000
const LIMIT_MS = 10_000

/** Loads the configuration file that is published beside the app's pictures, and keeps a copy for offline use. */
export class BusinessConfigStore {
  readonly cacheFilePath = `${directories.documents}/cos_business_config.json`
  private config = serverValue<CosBusinessModel | null>(null)
  private isLoading = false
  private readonly tries = new Tries(MOST_TRIES)

  constructor(private address = `${mediaUrl()}/settings/config.json`) {}

  /** Null until the file has loaded. Reading it starts that, and a view that reads it is drawn again. */
  get intimacyRuleImg(): string | null {
    if (!this.config.value) void this.ensureLoaded()
    return this.config.value?.intimacyRuleImg ?? null
  }

  async ensureLoaded() {
    // The getter may run at each drawing, so this keeps it from starting a download every time.
    if (!this.tries.areLeft || this.isLoading) return
    this.tries.use()
    await this.load()
  }

  async load({ force = false } = {}): Promise<CosBusinessModel | null> {
    // Whoever calls during a load gets the present value, which may be null, and does not wait for
    // the load.
    if (this.isLoading || (this.config.peek() && !force)) return this.config.peek()
    this.isLoading = true
    try {
      let config = force ? null : await this.readCacheFile()
      if (!config) {
        await this.download()
        config = await this.readCacheFile()
      }
      this.config.change(config)
    } catch (error) {
      logError(`下载 COS 业务配置失败: ${error}`, TAG)
      // A value already in use goes before the kept copy.
      this.config.change(this.config.peek() ?? (await this.readCacheFile()))
      // Forced, since the line above may have set a copy, and `load` would then return at once.
      // The check comes before the try is used up, so the last one left still sets a timer.
      if (this.tries.areLeft) setTimeout(() => void this.load({ force: true }), RETRY_MS)
      this.tries.use()
    }
    this.isLoading = false
    return this.config.peek()
  }

  private async download() {
    const answer = await fetch(this.address, { cache: 'no-cache', signal: AbortSignal.timeout(LIMIT_MS) })
    // `fetch` does not reject for a status such as 404; without this check the error page would
    // overwrite the good copy.
    if (!answer.ok) throw new Error(`HTTP ${answer.status}`)
    await find('Files').write(this.cacheFilePath, await answer.blob())
  }

  /**
   * Gives null instead of throwing. `load` relies on that after a failure: an error there would
   * leave `isLoading` true and block later loads.
   */
  private async readCacheFile(): Promise<CosBusinessModel | null> {
    try {
      const file = await find('Files').read(this.cacheFilePath)
      const json = file && readJson(await file.content.text())
      return isObject(json) ? CosBusinessModel.fromJson(json) : null
    } catch (error) {
      logError(`读取 COS 业务配置失败: ${error}`, TAG)
      return null
    }
  }
}
