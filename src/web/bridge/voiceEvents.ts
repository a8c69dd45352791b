/*
 * Turns the callbacks of the recorder and the player into named events for a page. Times arrive in
 * milliseconds and leave both as whole milliseconds and as seconds.
 */
import type { VoiceOptions } from '../../media/Voice'

/**
 * Rounds down: 1999.6 ms is reported as 1999 milliseconds and 1 second.
 */
const wholeSeconds = (ms: number) => Math.floor(ms / 1000)
export const durations = (ms: number) => ({ durationMilliseconds: Math.floor(ms), durationSeconds: wholeSeconds(ms) })

interface Listener {
  call(name: string, event: object): void
  grant(paths: readonly string[]): void
}

/** Reports to a page how its recording and its sound go on, and lets it use the file that it has recorded. */
export const voiceEvents = ({ call, grant }: Listener): VoiceOptions => ({
  recorder: {
    // The error's key is `errorMessage` here but `error` for the player, and it is left out when
    // there is none.
    onState: (state, error) => call('onAudioRecordStateChange', error ? { state, errorMessage: error } : { state }),
    onProgress: (elapsedMs, bytes) => call('onAudioRecordProgress', { ...durations(elapsedMs), fileSize: bytes }),
    onCompleted({ filePath, errorMessage, durationMs }) {
      // Granted before the event goes out, so the page may use the path as soon as it learns it.
      if (filePath) grant([filePath])
      const success = !errorMessage && !!filePath
      call('onAudioRecordComplete', { filePath, ...durations(durationMs), errorMessage, success })
    },
  },
  player: {
    onState: (state, error) => call('onAudioPlayStateChange', error ? { state, error } : { state }),
    onProgress: (positionMs, durationMs) =>
      call('onAudioPlayProgress', {
        currentMilliseconds: Math.floor(positionMs),
        totalMilliseconds: Math.floor(durationMs),
        currentSeconds: wholeSeconds(positionMs),
        totalSeconds: wholeSeconds(durationMs),
      }),
    onNetwork: (event) => call('onAudioPlayNetworkEvent', { event }),
  },
})
