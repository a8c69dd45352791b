/*
 * Checks how long the silence of the file store is remembered. Each upload fails after a chosen
 * time without any progress, and `isPassed` tells whether `onSilence` was called meanwhile.
 */
import { expect, test } from 'vitest'
import { speedUpTime } from '../../../testing/speedUpTime'
import { startTestCloud } from '../../../testing/startTestCloud'
import { find, provide } from '../../core/services'
import { ElementType, ImImage } from '../../models/im'
import { UploadManager } from '../../net/UploadManager'
import { RequestFailure } from '../../platform/http'
import { writeMessage } from '../writeMessage'
import { uploadContent } from './uploadContent'

test('a store that was silent counts as silent for the photos right after, and not for later ones', async () => {
  await (await startTestCloud()).signIn()
  await find('Files').write('/tmp/a.png', 'photo')
  const isPassed = async (waitMs: number) => {
    provide(
      'UploadManager',
      new UploadManager(async () => {
        await new Promise((go) => setTimeout(go, waitMs))
        throw new RequestFailure('timeout')
      }),
    )
    let isSilent = false
    const photo = writeMessage(5001, { elementType: ElementType.image, image: ImImage.of({ url: '/tmp/a.png' }) })
    await uploadContent(photo, () => (isSilent = true), new AbortController().signal)
    return isSilent
  }
  speedUpTime()
  // Ten seconds leave room for the six signs, 500 ms apart, that it takes to call the store
  // silent.
  expect(await isPassed(10_000)).toBe(true)
  // 100 ms are over before the first sign, so only the remembered silence can give true.
  expect(await isPassed(100)).toBe(true)
  // Just longer than the 60 seconds for which a silence is remembered.
  await new Promise((go) => setTimeout(go, 61_000))
  expect(await isPassed(100)).toBe(false)
})
