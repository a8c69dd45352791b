/*
 * Checks the order of a like against a test server that holds its answer back: the heart changes
 * at once, the greeting waits for the answer.
 */
import { expect, test, vi } from 'vitest'
import { startTestCloud } from '../../../testing/startTestCloud'
import { find } from '../../core/services'
import type { ImMessage } from '../../models/im'
import { fetchUserDetail } from '../accountApi'
import { SoundCardLike } from './SoundCardLike'

test('who likes a voice greets its owner once, however late the like is answered', async () => {
  const { signIn, hold } = await startTestCloud({ timeout: 300 })
  await signIn()
  const LEMON = 10006
  find('UserStore').takePerson(await fetchUserDetail(LEMON, { includeSoundCard: true }))
  const send = vi.fn((_: ImMessage) => {})
  const like = new SoundCardLike(LEMON, send)
  const answer = hold('/api/v1/sound_card/like')
  await like.toggle()
  // toggle() has settled with the answer still held, so the heart is on but nobody has been
  // greeted. Releasing the answer sends two messages, a text and the like itself.
  expect([like.isOn, send.mock.calls.length]).toEqual([true, 0])
  answer()
  await expect
    .poll(() => send.mock.calls.map(([{ data }]) => data))
    .toEqual(['你的声音真好听', expect.stringContaining('sound_card_like')])
})
