/*
 * Checks that the day's balloon figures arrive without another call after the first request has
 * failed.
 */
import { expect, test } from 'vitest'
import { startTestCloud } from '../../../testing/startTestCloud'
import { BalloonConfigStore } from './BalloonConfigStore'

test('a start whose connection breaks knows the answers of the day once the server can be reached', async () => {
  const { signIn, user, lose } = await startTestCloud()
  await signIn()
  const mend = lose('/api/v1/user/balloon')
  const { loaded, balloonConfig } = user.session!.keep(new BalloonConfigStore())
  await loaded
  // The first request is over by now, so null means that it failed, not that it is pending.
  expect(balloonConfig.value).toBeNull()
  mend()
  await expect.poll(() => balloonConfig.value).not.toBeNull()
})
