import { int } from '../../models/Model'
import { AppRequest } from '../../net/AppRequest'
import { changing } from '../../net/changing'

/** Resolves to how many more times this can be done today. */
export const submitSoundCard = (url: string, duration: number) =>
  AppRequest.post('/api/v1/sound_card/submit', {
    data: { url, duration },
    dataKey: 'remaining_submissions',
    as: int,
    countsOnce: true,
  })
export const deleteSoundCard = () => AppRequest.post('/api/v1/sound_card/delete', { countsOnce: true })

export const postHelloText = (text: string) =>
  changing('greetings', AppRequest.post('/api/v1/user/hello/text/set', { data: { text_msg: text }, countsOnce: true }))
export const postHelloAudio = (url: string, seconds: number) =>
  changing(
    'greetings',
    AppRequest.post('/api/v1/user/hello/audio/set', {
      data: { audio_msg: url, audio_msg_duration: seconds },
      countsOnce: true,
    }),
  )
export const postHelloAudioDelete = () =>
  changing('greetings', AppRequest.post('/api/v1/user/hello/audio/delete', { countsOnce: true }))
