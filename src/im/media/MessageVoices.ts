import { Controller } from '../../core/Controller'
import { logError } from '../../core/log'
import { computed, type ReadonlySignal, reactive } from '../../core/reactive'
import { whenTrue } from '../../core/whenTrue'
import { Voice } from '../../media/Voice'
import type { ImMessage } from '../../models/im'
import { localSourceOf } from './uploadContent'

/** Plays the voice messages of a chat, one at a time. */
export class MessageVoices extends Controller {
  private readonly player = this.own(new Voice())
  private readonly last = reactive<string | null>(null)
  /** The id of the message that plays now. */
  readonly playing = computed(() =>
    ['loading', 'playing'].includes(this.player.playerState.value) ? this.last.value : null,
  )

  constructor(messages: ReadonlySignal<readonly ImMessage[]>) {
    super()
    // One that was taken back or deleted has no button any more that could stop it.
    const isGone = computed(() => {
      const { value: id } = this.playing
      return id !== null && !messages.value.some((message) => message.id === id && message.sound)
    })
    this.own(whenTrue(isGone, () => this.player.stop()))
  }

  /** Plays a message, or stops it if it plays already. */
  toggle = async ({ id, sound }: ImMessage) => {
    if (this.playing.peek() === id) return void this.player.stop()
    if (!sound?.url) return logError('音频文件路径为空', 'chat')
    const source = localSourceOf(sound.url)
    this.last.value = id
    const isPlayed = await this.player.play(source)
    const isStillWanted = this.last.peek() === id && this.player.playerState.peek() !== 'idle'
    if (!isPlayed && isStillWanted) {
      logError(`${source.startsWith('http') ? '播放网络音频失败' : '播放本地音频失败'}: ${source}`, 'chat')
    }
  }
}
