/*
 * Runs the rating dialog's controller and the prompts around it against a test server. The cases
 * cover who is asked at launch, what a failed or late answer does, and how a quick correction of
 * five stars is treated. They share the stored limits of ratingDays, so how often a prompt has
 * been shown matters within a test.
 */
import { expect, onTestFinished, test } from 'vitest'
import { startTestCloud } from '../../../testing/startTestCloud'
import { Layer, layers } from '../../core/layers'
import { AppRequest } from '../../net/AppRequest'
import { refreshMyConfig } from '../ownUser'
import { RatingController } from './RatingController'
import { postGrade } from './rateApp'
import { maybeShowRatingPrompt, ratingReminder } from './ratingPrompts'

/**
 * Signs somebody in, loads their config, and builds the controller on a bare layer, so nothing is
 * rendered. Closing the layer disposes of the controller.
 */
async function start() {
  const cloud = await startTestCloud()
  const me = await cloud.signIn()
  cloud.world.step(() => cloud.world.people.change(me.id, { level: 2 }))
  await refreshMyConfig()
  // The loader can be null because this layer is never opened, only closed.
  const dialog = new Layer<undefined, number>('rating', undefined, { load: null as never, look: 'dialog' })
  const rating = new RatingController(dialog)
  void dialog.closed.then(() => rating.dispose())
  onTestFinished(() => dialog.close())
  return { ...cloud, me, dialog, rating }
}

/**
 * Tries to prompt, looks at the top layer and closes it again. This works without awaiting because
 * the prompt does its checks and opens its layer synchronously. A prompt that does show uses up
 * the day's turn, so a second call on the same day gives false.
 */
function isAsked(): boolean {
  void maybeShowRatingPrompt('点赞动态')
  const dialog = layers.peek().at(-1)
  dialog?.close()
  return dialog?.name === 'app_review_custom_dialog'
}

test.each([
  [0, false],
  [1, true],
])('who has %d diamonds at a start, before any page has shown them, is asked: %s', async (diamonds, isAsked) => {
  // The balance is changed on the server after sign-in, so prepare() has to fetch it before the
  // choice is made.
  const { user, me, world } = await start()
  world.step(() => world.people.change(me.id, { diamonds }))
  // prepare() waits for this and would hang without it.
  user.session!.postLogin.complete()
  const show = await ratingReminder.prepare()
  void show!()
  const asked = layers.peek().at(-1)
  expect(asked?.name === 'app_review_custom_dialog').toBe(isAsked)
  asked?.close()
})

test('a suggestion that could not be sent stays; one that arrived ends the asking', async () => {
  const { rating, dialog, world, origin, user } = await start()
  rating.rate(2)
  rating.confirm()
  rating.suggestion.value = ' 更多气球 '
  // Points requests at a place where nothing answers, so the first attempt fails.
  AppRequest.init({ baseURL: 'http://localhost:1', timeout: 100 })
  await rating.suggest()
  expect([dialog.isClosed, rating.suggestion.value]).toEqual([false, ' 更多气球 '])
  AppRequest.init({ baseURL: origin })
  await rating.suggest()
  expect(await dialog.closed).toBe(2)
  // The text is trimmed for sending, while the field kept its spaces after the failure.
  expect(world.feedback.values()).toMatchObject([{ kind: 'grade', score: 2, content: '更多气球' }])
  expect(isAsked()).toBe(false)
  // The refusal above recorded no prompt, so the day's turn is still free once the server asks
  // again.
  user.myConfig.change({ showGradePop: true })
  expect(isAsked()).toBe(true)
})

test('five stars count once, however often they are tapped, and bring the diamonds that they promise', async () => {
  const { rating, dialog, world, user, me } = await start()
  rating.rate(5)
  rating.rate(5)
  rating.confirm()
  expect(await dialog.closed).toBe(5)
  await expect.poll(() => world.feedback.values()).toMatchObject([{ score: 5 }])
  // Longer than the 200 ms for corrections, so a leftover timer from either tap would have sent a
  // second grade by now.
  await new Promise((soon) => setTimeout(soon, 300))
  expect(world.feedback.count()).toBe(1)
  await expect.poll(() => user.diamonds.value).toBe(me.diamonds + 20)
  // A second grade of five brings no more diamonds: the balance stays at 20 above the start.
  await postGrade(5)
  expect(world.people.get(me.id)!.diamonds).toBe(me.diamonds + 20)
})

test('who corrects the fifth star at once is asked what could be better', async () => {
  const { rating, dialog, world } = await start()
  rating.rate(5)
  rating.rate(4)
  // Lets the timer of the fifth star run out. The tap on four made it outdated, so nothing is sent
  // and confirm() opens the text field.
  await new Promise((soon) => setTimeout(soon, 300))
  rating.confirm()
  expect([dialog.isClosed, rating.isWriting.value, world.feedback.count()]).toEqual([false, true, 0])
})

test('who has rated, and left before the answer, is not asked again', async () => {
  const { rating, dialog, hold } = await start()
  rating.rate(3)
  rating.confirm()
  rating.suggestion.value = '更多气球'
  const release = hold('/api/v1/common/grade')
  const sent = rating.suggest()
  // Leaves while the answer is held. The prompts must still end when it arrives, because
  // postGrade() does that and not the dialog.
  dialog.close()
  release()
  await sent
  expect(isAsked()).toBe(false)
})
