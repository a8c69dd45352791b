import { Controller } from '../../core/Controller'
import { logError, logWarning } from '../../core/log'
import { reactive } from '../../core/reactive'
import type { EffectInfoModel } from '../../models/gift'
import type { EffectPlayer } from '../../platform/effects/EffectPlayer'
import { type GiftManager, giftManager } from './GiftManager'

const TAG = 'GiftEffectPlayer'
/** A video that has not come by then, or has not ended so long after its begin, makes way for the next one. */
const LIMIT_MS = 20_000

/** Plays the gift effects of one page or room, one after the other. Its view may close and open again meanwhile. */
export class GiftEffectPlayer extends Controller {
  readonly playing = reactive(false)
  /** The first one is playing, if any is. */
  private queue: EffectInfoModel[] = []
  private view: EffectPlayer | null = null

  constructor(private files: () => Pick<GiftManager, 'getEffect' | 'getEffectFile'> = giftManager) {
    super()
    this.own(() => this.clear())
  }

  /** Plays the effect of a gift, by the effect's id. `isNext` puts it before those that wait. */
  async playGift(animId: number, { times = 1, isNext = false } = {}) {
    if (times < 1) return
    const effect = await this.files().getEffect(animId)
    if (this.isClosed) return
    if (!effect) return logError('礼物资源不存在', TAG)
    for (let time = 0; time < times; time++) (isNext ? this.addFirst : this.add)(effect)
  }

  add = (effect: EffectInfoModel) => this.insert(effect, this.queue.length)

  /** Puts it before those that wait: nobody waits for their own gift. */
  addFirst = (effect: EffectInfoModel) => this.insert(effect, this.playing.peek() ? 1 : 0)

  private insert(effect: EffectInfoModel, at: number) {
    if (!effect.animUrl) return logWarning('Attempted to add effect with empty animUrl', TAG)
    this.queue.splice(at, 0, effect)
    void this.playNext()
  }

  /** Plays in this view. Call what it returns when the view closes: the effect that plays ends, the others wait. */
  onViewReady(view: EffectPlayer): () => void {
    this.view = view
    void this.playNext()
    return () => {
      if (this.view === view) this.view = null
      view.dispose()
    }
  }

  clear() {
    this.queue = []
    this.view?.stop()
  }

  private async playNext() {
    const [effect] = this.queue
    if (!effect || !this.view || this.playing.peek()) return
    this.playing.value = true
    try {
      const video = await this.load(effect.id)
      if (video && this.queue[0] === effect) await this.play(video)
    } catch (error) {
      logError(`Failed to play effect: ${effect.animUrl} - ${error}`, TAG)
    }
    if (this.queue[0] === effect) this.queue.shift()
    this.playing.value = false
    void this.playNext()
  }

  /** Null if it takes too long; it goes on coming, for the next time. */
  private load(id: number): Promise<Blob | null> {
    const file = this.files().getEffectFile(id)
    return new Promise<Blob | null>((take, fail) => {
      const stopWaiting = this.later(LIMIT_MS, () => take(null))
      file.finally(stopWaiting).then(take, fail)
    })
  }

  private async play(video: Blob) {
    const { view } = this
    if (!view) return
    const stopWaiting = this.later(LIMIT_MS, () => view.stop())
    await view.play(video).finally(stopWaiting)
  }
}
