/*
 * Checks that closing a room leaves alone a sheet that was opened above it, so that nobody loses
 * what they are writing.
 */
import { expect, test } from 'vitest'
import { startTestCloud } from '../../testing/startTestCloud'
import { refreshMyConfig } from '../account/ownUser'
import { maybeShowRatingPrompt } from '../account/rating/ratingPrompts'
import { layers } from '../core/layers'
import { openLayer } from '../core/navigation'
import { showReasonSheet } from '../relation/letters/showReasonSheet'

test.each([
  ['what one thinks of the app', () => maybeShowRatingPrompt('关注用户')],
  ['why a relation ends', () => showReasonSheet({ title: '', missing: '', send: async () => true })],
])('a room that ends leaves %s to whoever writes it', async (_, open) => {
  const { signIn } = await startTestCloud()
  await signIn({ level: 5 })
  await refreshMyConfig()
  // The pages need no code here: a layer joins the stack even though its load fails.
  const page = { load: () => Promise.reject(new Error('not drawn')) }
  void openLayer('/main', undefined, page)
  void openLayer('/room', undefined, page)
  const room = layers.peek().at(-1)!
  void open()
  const written = layers.peek().at(-1)!
  // `open` is not awaited, so this makes sure that its layer is there already.
  expect(written).not.toBe(room)
  room.close()
  expect([room.isClosed, layers.peek().at(-1) === written]).toEqual([true, true])
})
