import { expect, onTestFinished, test } from 'vitest'
import { startTestCloud } from '../../../testing/startTestCloud'
import { LocalStore } from '../../core/LocalStore'
import { BalloonConfigStore } from '../letters/BalloonConfigStore'
import { BalloonGuides } from './BalloonGuides'

test('one hint at a time: first that balloons can be caught, then where to write, three times at most', async () => {
  const { signIn } = await startTestCloud()
  await signIn()
  const visit = async () => {
    const config = new BalloonConfigStore()
    const guides = new BalloonGuides(config)
    onTestFinished(() => config.dispose())
    onTestFinished(() => guides.dispose())
    await config.loaded
    await new Promise((go) => setTimeout(go, 20))
    return guides
  }
  LocalStore.put('app_today_launch_times', 1)
  const first = await visit()
  expect(first.hint.value).toBe('catch')
  first.endFirstBalloonGuide()
  expect(first.hint.value).toBe('send')
  first.endHint('send')

  LocalStore.put('app_today_launch_times', 2)
  const second = await visit()
  expect(second.hint.value).toBeNull()
  second.checkBalloonGuides({ isReturn: true })
  expect(second.hint.value).toBe('send')
  second.endHint('send')

  LocalStore.put('did_send_balloon', true)
  second.checkBalloonGuides({ isReturn: true })
  expect(second.hint.value).toBeNull()
  LocalStore.put('app_today_launch_times', 1)
  expect((await visit()).hint.value).toBe('send')
  expect((await visit()).hint.value).toBeNull()
})
