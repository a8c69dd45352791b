/*
 * Posts changes to one's own voice card and to the greeting for newcomers. Calls that change the
 * same thing carry the same `replaces` key, whether they set or delete it. Those for greetings
 * also go through thenRefresh under 'greetings'.
 */
import { int } from '../../models/Model'
import { AppRequest } from '../../net/AppRequest'
import { thenRefresh } from '../../net/thenRefresh'

/** Resolves to how many more times this can be done today. */
export const submitSoundCard = (url: string, duration: number) =>
  AppRequest.post('/api/v1/sound_card/submit', {
    data: { url, duration },
    dataKey: 'remaining_submissions',
    as: int,
    countsOnce: '声音名片投稿',
    replaces: 'voice card',
  })
export const deleteSoundCard = () =>
  AppRequest.post('/api/v1/sound_card/delete', { countsOnce: '撤下声音名片', replaces: 'voice card' })

/**
 * Text and voice have different `replaces` keys, because one can be changed without the other.
 */
export const postHelloText = (text: string) =>
  thenRefresh(
    'greetings',
    AppRequest.post('/api/v1/user/hello/text/set', {
      data: { text_msg: text },
      countsOnce: '改招呼',
      replaces: 'greeting text',
    }),
  )
export const postHelloAudio = (url: string, seconds: number) =>
  thenRefresh(
    'greetings',
    AppRequest.post('/api/v1/user/hello/audio/set', {
      data: { audio_msg: url, audio_msg_duration: seconds },
      countsOnce: '改招呼',
      replaces: 'greeting voice',
    }),
  )
/**
 * Shares its key with postHelloAudio, as both decide what the spoken greeting is.
 */
export const postHelloAudioDelete = () =>
  thenRefresh(
    'greetings',
    AppRequest.post('/api/v1/user/hello/audio/delete', { countsOnce: '改招呼', replaces: 'greeting voice' }),
  )
