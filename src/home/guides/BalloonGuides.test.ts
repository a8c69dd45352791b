/*
 * Takes `BalloonGuides` through several visits to the home tab, while `LocalStore` carries the
 * launch count and the number of send hints from one visit to the next. The queue passed in runs
 * each entry at once, so what shows depends on the guides alone. Checks go on after the call
 * returns, hence the short wait before each look at `hint`.
 */
import { expect, onTestFinished, test } from 'vitest'
import { startTestCloud } from '../../../testing/startTestCloud'

import { LocalStore } from '../../core/LocalStore'
import type { Services } from '../../core/services'
import { BalloonConfigStore } from '../letters/BalloonConfigStore'
import { BalloonGuides } from './BalloonGuides'

test('one hint at a time: first that balloons can be caught, then where to write, three times at most', async () => {
  const { signIn } = await startTestCloud()
  await signIn()
  const settled = () => new Promise((go) => setTimeout(go, 20))
  // Nothing else greets the person.
  const greetings = { add: (_, show) => void show() } as Pick<Services['LaunchDialogQueue'], 'add'>
  const visit = async () => {
    const config = new BalloonConfigStore()
    const guides = new BalloonGuides(config, greetings)
    onTestFinished(() => config.dispose())
    onTestFinished(() => guides.dispose())
    await config.loaded
    await settled()
    return guides
  }
  LocalStore.put('app_today_launch_times', 1)
  const first = await visit()
  expect(first.hint.value).toBe('catch')
  first.endFirstBalloonGuide()
  await settled()
  expect(first.hint.value).toBe('send')
  first.endHint('send')

  LocalStore.put('app_today_launch_times', 2)
  const second = await visit()
  expect(second.hint.value).toBeNull()
  second.checkBalloonGuides({ isReturn: true })
  await settled()
  expect(second.hint.value).toBe('send')
  second.endHint('send')

  LocalStore.put('did_send_balloon', true)
  second.checkBalloonGuides({ isReturn: true })
  await settled()
  expect(second.hint.value).toBeNull()
  LocalStore.put('app_today_launch_times', 1)
  // A sent balloon rules out only the hint on return, so a day's first launch still gives the
  // third one. The next visit finds the count at 3 and gets none.
  expect((await visit()).hint.value).toBe('send')
  expect((await visit()).hint.value).toBeNull()
})
