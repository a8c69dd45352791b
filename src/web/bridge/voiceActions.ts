/*
 * Builds the actions with which a page steers the `voice` of its `ConnectedPage`, for recording
 * and for playback. Two builders fix the callback, the action's name and the answer to an
 * exception, so an entry only makes its call and shapes the result. The answer tells how the call
 * itself ended; the events of `voiceEvents` report how the sound goes on.
 */
import type { Voice } from '../../media/Voice'
import { type Fields, flag, real, text, type Values, withDefault } from '../../models/Model'
import { type Actions, actionWithAnswer } from './action'
import type { ConnectedPage } from './ConnectedPage'
import { durations } from './voiceEvents'

// Lets a page record a voice, and play sounds.

const recording = (
  log: string,
  name: string,
  message: string,
  run: (page: ConnectedPage, maxDuration: number) => unknown,
) =>
  actionWithAnswer({
    callback: 'onAudioRecordActionResponse',
    fields: { maxDuration: real },
    // Stop and cancel receive `maxDuration` as well, and ignore it.
    run: (page, { maxDuration }) => run(page, maxDuration),
    whenFailed: { log, answer: () => ({ success: false, action: name, message }) },
  })

const recordingActions: Actions = {
  startAudioRecord: recording('开始录音异常', 'start', '录音启动异常', async ({ voice }, maxDuration) => {
    // Zero or less means that the page sets no limit: -1 becomes undefined, while 60 is passed on
    // as it is.
    const message = await voice.record(maxDuration > 0 ? maxDuration : undefined)
    // `record` gives null when it has started, otherwise the message for the page.
    return { success: message === null, action: 'start', message }
  }),
  stopAudioRecord: recording('停止录音异常', 'stop', '录音停止异常', async ({ voice }) => {
    const { filePath, errorMessage, durationMs } = await voice.finishRecording()
    // A file alone is not enough: with an error message beside it the answer is still a failure,
    // though it carries the path.
    return { success: !errorMessage && !!filePath, action: 'stop', filePath, ...durations(durationMs), errorMessage }
  }),
  cancelAudioRecord: recording('取消录音异常', 'cancel', '录音取消异常', async ({ voice }) => {
    await voice.cancelRecording()
    return { success: true, action: 'cancel', message: '录音已取消' }
  }),
}

/**
 * Both play actions accept these. A page that leaves them out gets sound at once, at volume 100
 * and speed 1.
 */
const HOW = {
  autoPlay: withDefault(flag, true),
  repeat: flag,
  volume: withDefault(real, 100),
  speed: withDefault(real, 1),
}

/**
 * `F` ties the fields to `run`, so its data has exactly the types that were declared.
 */
const playing = <F extends Fields>(
  name: string,
  fields: F,
  run: (page: ConnectedPage, data: Values<F>) => Promise<[isDone: boolean, message: string]>,
  failure: { log: string; message: string },
) =>
  actionWithAnswer({
    callback: 'onAudioPlayActionResponse',
    fields,
    async run(page, data) {
      // Expected failures come back as a pair with false. Only an exception leads to the message
      // in `failure`.
      const [success, message] = await run(page, data)
      return { success, action: name, message }
    },
    whenFailed: { log: failure.log, answer: () => ({ success: false, action: name, message: failure.message }) },
  })

/** An action on the sound that plays: pause, resume, stop. */
const control = (name: string, word: string, done: string, run: (voice: Voice) => boolean | Promise<boolean>) =>
  playing(name, {}, async ({ voice }) => ((await run(voice)) ? [true, `播放已${done}`] : [false, `${word}播放失败`]), {
    log: `${word}播放异常`,
    message: `${word}播放异常`,
  })

const playbackActions: Actions = {
  playLocalAudio: playing(
    'playLocal',
    { filePath: text, ...HOW },
    async (page, { filePath, repeat, ...how }) => {
      // `fileAt` turns the page's path into what may be played; without a result, `voice.play` is
      // not reached.
      const file = page.fileAt(filePath)
      if (!file) return [false, '本地音频路径无效']
      // `how` is left with `autoPlay`, `volume` and `speed`; `repeat` is taken out because the
      // player calls it `loop`.
      const isLoaded = await page.voice.play(file, { ...how, loop: repeat })
      return [isLoaded, isLoaded ? '本地音频已加载' : '本地音频播放失败']
    },
    { log: '播放本地音频异常', message: '本地音频播放异常' },
  ),
  playNetworkAudio: playing(
    'playNetwork',
    { url: text, ...HOW },
    async (page, { url, repeat, ...how }) => {
      if (!/^https?:/.test(url)) return [false, '网络音频地址无效']
      const isLoaded = await page.voice.play(url, { ...how, loop: repeat })
      return [isLoaded, isLoaded ? '网络音频已加载' : '网络音频播放失败']
    },
    { log: '播放网络音频异常', message: '网络音频播放异常' },
  ),
  pauseAudioPlayback: control('pause', '暂停', '暂停', (voice) => voice.pause()),
  resumeAudioPlayback: control('resume', '恢复', '恢复', (voice) => voice.resume()),
  stopAudioPlayback: control('stop', '停止', '停止', (voice) => voice.stop()),
}

export const voiceActions: Actions = { ...recordingActions, ...playbackActions }
