/*
 * Runs the controllers of the voice card and the newcomer greeting against a test cloud, without
 * rendering their pages. Each test signs in, opens a controller on a bare layer, puts a finished
 * recording into its draft, and calls what submit holds at that moment. Success shows in the layer
 * being closed and in what the server answers afterwards. Reviews pass only when the world's clock
 * is turned forward, and calling signIn again changes who is asking.
 */
import { expect, onTestFinished, test } from 'vitest'
import { turnForward } from '../../../cloud/residents/clock'
import { startTestCloud } from '../../../testing/startTestCloud'
import { fetchSoundCardInfo } from '../../account/profile/profileApi'
import { Layer, layers } from '../../core/layers'
import { find } from '../../core/services'
import { fetchNewcomerHiConf } from '../../im/notices/noticeApi'
import { HELLO_APPROVED, HELLO_IN_REVIEW } from '../../models/newcomers'
import { ReviewState } from '../../models/user'
import { AppRequest } from '../../net/AppRequest'
import { NewcomerSayHiController } from './NewcomerSayHiController'
import { SoundCardController } from './SoundCardController'
import type { VoiceDraft } from './VoiceDraft'
import { postHelloAudio, postHelloText, submitSoundCard } from './voiceApi'

/**
 * A page controller that is built from its layer alone and can be disposed of.
 */
type Opened<C> = new (page: Layer<any>) => C & { dispose(): void }

async function start() {
  const cloud = await startTestCloud()
  const me = await cloud.signIn()
  function open<C>(Page: Opened<C>) {
    // Nothing is rendered, so the layer has nothing to load. It is there for the controller to
    // close, which the tests read from isClosed.
    const page = new Layer<any>('/voice', undefined, { load: null as never, look: 'dialog' })
    const it = new Page(page)
    onTestFinished(() => it.dispose())
    return { it, page }
  }
  /** As if somebody had spoken for so long. */
  async function speak(draft: VoiceDraft, seconds: number, beginning = 'OggS') {
    // Each call overwrites the same file, so hand one voice in before speaking the next. 'OggS' is
    // how an Ogg file begins; other beginnings stand for a file that is no sound.
    await find('Files').write('/tmp/voice.aac', new Blob([`${beginning}voice of ${seconds} s`]))
    // Set directly, past the recorder and its check for the shortest length, so that even a 3 s
    // voice gets as far as submit. The extra 400 ms must be rounded away: 12 s is 12400 ms and is
    // handed in as 12.
    draft.recording.value = { filePath: '/tmp/voice.aac', errorMessage: null, durationMs: seconds * 1000 + 400 }
  }
  return { ...cloud, me, open, speak }
}

// The first voice has 12 s; the loop adds 20 s and 21 s, which makes three. The fourth, of 22 s,
// is refused and its page stays open.
test('others hear a voice once it was reviewed; one may hand in three a day, and delete what is heard', async () => {
  const { me, signIn, open, speak, world } = await start()
  const seen = async () => (await fetchSoundCardInfo(me.id)).data!
  const { it: card, page } = open(SoundCardController)
  await expect.poll(() => card.card.value).not.toBeNull()
  expect(card.submit.value).toBeNull()
  await speak(card.draft, 12)
  await card.submit.value!()
  expect(page.isClosed).toBe(true)
  expect(await seen()).toMatchObject({ duration: 12, reviewState: ReviewState.waiting })

  // Somebody else is signed in from here on, to see the card as others do.
  await signIn()
  expect((await seen()).url).toBe('')
  turnForward(world, 21_000)
  expect(await seen()).toMatchObject({ duration: 12, reviewState: ReviewState.approved })

  await signIn(me)
  for (const [at, isTaken] of [true, true, false].entries()) {
    const next = open(SoundCardController)
    // Submitting has to wait until the new controller has loaded the card handed in before.
    await expect.poll(() => next.it.card.value?.url).toBeTruthy()
    await speak(next.it.draft, 20 + at)
    await next.it.submit.value!()
    expect(next.page.isClosed).toBe(isTaken)
  }
  // Still the third voice: the refused one of 22 s has not replaced it.
  expect((await seen()).duration).toBe(21)
})

// A refused file leaves the recording in the draft. The real voice then has to pass its review,
// because only then does the next person get an address to try to hand in as their own.
test('nobody hands in the voice of another, or what is no voice', async () => {
  const { me, signIn, open, speak, world } = await start()
  const { it: card } = open(SoundCardController)
  await expect.poll(() => card.card.value).not.toBeNull()
  await speak(card.draft, 12, 'just words')
  await card.submit.value!()
  expect(card.draft.recording.value).not.toBeNull()
  await speak(card.draft, 12)
  await card.submit.value!()
  turnForward(world, 21_000)

  await signIn()
  const { url } = (await fetchSoundCardInfo(me.id)).data!
  expect((await submitSoundCard(url, 12)).isSuccess).toBe(false)
  expect((await postHelloAudio(url, 12)).isSuccess).toBe(false)
})

// Written text and voice are handed in separately: the text is there at once, while the voice
// waits for its review first.
test('a greeting for newcomers is kept, spoken and written; a voice that is too short is refused', async () => {
  const { open, speak, world } = await start()
  const hello = async () => (await fetchNewcomerHiConf(HELLO_APPROVED)).data!
  const { it: written } = open(NewcomerSayHiController)
  await expect.poll(() => written.conf.value).not.toBeNull()
  // Tab 1 is the one for writing. With nothing written yet there is nothing to submit.
  written.tabs.select(1)
  expect(written.submit.value).toBeNull()
  written.text.value = '欢迎呀，想聊什么都可以'
  await written.submit.value!()
  expect(await hello()).toMatchObject({ textMsg: '欢迎呀，想聊什么都可以', audioMsg: '' })

  const { it: spoken, page } = open(NewcomerSayHiController)
  await expect.poll(() => spoken.text.value).toBe('欢迎呀，想聊什么都可以')
  await speak(spoken.draft, 3)
  await spoken.submit.value!()
  // After the refusal of 3 s the page is open and the recording still there, so the person loses
  // nothing by trying.
  expect([page.isClosed, spoken.draft.recording.value === null]).toEqual([false, false])
  await speak(spoken.draft, 6)
  await spoken.submit.value!()
  expect((await hello()).audioMsgStatus).toBe(HELLO_IN_REVIEW)
  turnForward(world, 21_000)
  expect(await hello()).toMatchObject({ audioMsgDuration: 6, audioMsgStatus: HELLO_APPROVED })
})

test('what is written and handed in does not take a voice with it that was only recorded', async () => {
  const { open, speak } = await start()
  const { it: hello, page } = open(NewcomerSayHiController)
  await expect.poll(() => hello.conf.value).not.toBeNull()
  await speak(hello.draft, 6)
  hello.tabs.select(1)
  hello.text.value = '欢迎呀'
  // Not awaited here: the promise settles only after the dialog is answered, and the answer comes
  // two lines further down.
  const written = hello.submit.value!()
  await expect.poll(() => layers.value.at(-1)?.name).toBe('newcomer_sayhi_setting_pop_alert')
  layers.value.at(-1)!.close(false)
  await written
  // Answering with false hands nothing in and leads back to the voice, which can then be submitted
  // by itself.
  expect([page.isClosed, hello.isVoiceShown]).toEqual([false, true])
  await hello.submit.value!()
  expect(page.isClosed).toBe(true)
})

// The answers to both submissions are held back beyond the timeout. Once they get through, the
// card's page closes and the greeting counts as saved, without a second call of submit.
test('a voice or a greeting that arrives late is not handed in again, nor asked about on leaving', async () => {
  const { open, speak, lose, origin } = await start()
  const { it: card, page } = open(SoundCardController)
  const { it: hello, page: greeting } = open(NewcomerSayHiController)
  await expect.poll(() => card.card.value && hello.conf.value).toBeTruthy()
  hello.tabs.select(1)
  hello.text.value = '欢迎呀'
  await speak(card.draft, 12)
  // A short timeout makes the lost requests give up soon, instead of holding up the test.
  AppRequest.init({ baseURL: origin, timeout: 300 })
  const mend = ['sound_card/submit', 'user/hello/text/set'].map((path) => lose(`/api/v1/${path}`))
  await Promise.all([card.submit.value!(), hello.submit.value!()])
  expect([page.isClosed, hello.submit.value === null]).toEqual([false, false])
  for (const end of mend) end()
  await expect.poll(() => page.isClosed).toBe(true)
  await expect.poll(() => hello.submit.value).toBeNull()
  // With nothing left to submit, leaving closes the page without a question; a question would keep
  // this await waiting.
  await hello.leave()
  expect(greeting.isClosed).toBe(true)
})

// Until the greeting has loaded, submit stays null even though something is written, or the unseen
// greeting would be overwritten. Loading then puts the saved text in place of '哈喽', and as nothing
// differs from it, there is again nothing to submit.
test('nothing is saved over a greeting that could not be loaded', async () => {
  const { open, lose } = await start()
  await postHelloText('欢迎呀')
  const findAgain = lose('/api/v1/user/hello/conf/info')
  const { it: hello } = open(NewcomerSayHiController)
  hello.tabs.select(1)
  await expect.poll(() => hello.conf.failure.value?.errorMessage).toBeTruthy()
  hello.text.value = '哈喽'
  expect(hello.submit.value).toBeNull()
  findAgain()
  await hello.conf.load()
  expect([hello.conf.failure.value, hello.text.value, hello.submit.value]).toEqual([null, '欢迎呀', null])
})

// Loading again replaces the text only as long as the person has not changed it. After '正在写' was
// typed, the newer text from elsewhere no longer gets into the field.
test('a greeting written on another phone takes the place of one that is only looked at', async () => {
  const { open } = await start()
  const { it: hello } = open(NewcomerSayHiController)
  await expect.poll(() => hello.conf.value).not.toBeNull()
  hello.tabs.select(1)
  await postHelloText('从另一台手机写的')
  await hello.conf.load()
  expect([hello.text.value, hello.submit.value]).toEqual(['从另一台手机写的', null])
  hello.text.value = '正在写'
  await postHelloText('又改了')
  await hello.conf.load()
  expect(hello.text.value).toBe('正在写')
})
