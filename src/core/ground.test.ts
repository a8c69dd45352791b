/*
 * Tests the small building blocks that the rest of the app stands on: controllers, reactive
 * values, local storage, throttling, text lengths and picture names. Timers are fake throughout,
 * so waiting means advancing the clock by hand. The storage tests put in a fresh `MemoryBox`
 * first, since the storage is shared by the whole module.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { UserTokenModel } from '../models/session'
import { textDisplayLength } from '../models/textDisplayLength'
import { UserInfoModel } from '../models/user'
import { MemoryBox } from '../platform/KeyValueBox'
import { localizedAssetPath } from './assets'
import { Controller } from './Controller'
import { LocalStore, setStorage } from './LocalStore'
import { ofAccount } from './ofAccount'
import { effect, reactive } from './reactive'
import { cutToDisplayLength, lastCharacterOf } from './textLength'
import { cancelThrottle, debounce, throttle } from './throttle'
import { provideUserStore } from './UserStore'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/**
 * Hands out the controller's own helpers as fields, so that the tests can call them from outside.
 */
class Job extends Controller {
  keep = this.own.bind(this)
  begin = this.latest.bind(this)
  after = this.later.bind(this)
}

test('a controller ends what it opened, newest first, and runs nothing afterwards', () => {
  const heard: string[] = []
  const job = new Job()
  for (const name of ['first', 'second']) job.keep(() => heard.push(name))
  job.after(100, () => heard.push('late'))
  job.dispose()
  job.dispose()
  job.keep(() => heard.push('too late'))
  vi.advanceTimersByTime(200)
  // The second `dispose` ran nothing again and the timer never fired. What is handed in after the
  // end is ended at once, hence "too late".
  expect(heard).toEqual(['second', 'first', 'too late'])
})

test('an end that fails is reported, and keeps none of the others alive', () => {
  // The error is rethrown from a microtask. Catching that callback here keeps it from failing the
  // run and lets the test call it below.
  const report = vi.spyOn(globalThis, 'queueMicrotask').mockImplementation(() => {})
  const heard: string[] = []
  const job = new Job()
  job.keep(() => heard.push('first'))
  job.keep(() => {
    throw new Error('no sound')
  })
  job.dispose()
  // The newest end runs first and throws, yet the older one still runs.
  expect(heard).toEqual(['first'])
  expect(report.mock.calls[0]![0]).toThrow('no sound')
  report.mockRestore()
})

test('only the newest round of a job counts, and none after the end', () => {
  const job = new Job()
  // Each call returns a check that can be asked later. A new round outdates only the rounds of the
  // same name.
  const [first, second, other] = [job.begin('search'), job.begin('search'), job.begin('other')]
  expect([first(), second(), other()]).toEqual([false, true, true])
  job.dispose()
  expect(second()).toBe(false)
})

test('the same profile answered twice draws once; one changed nested field draws again', () => {
  const user = reactive<UserInfoModel | null>(null)
  let drawn = 0
  const end = effect(() => {
    void user.value
    drawn++
  })
  const json = { user_id: 1, room_info: { room_id: 2 } }
  user.value = UserInfoModel.fromJson(json)
  user.value = UserInfoModel.fromJson(structuredClone(json))
  // Once for the initial null and once for the first profile. The clone has new nested objects, so
  // this holds only if profiles are compared by content.
  expect(drawn).toBe(2)
  user.value = UserInfoModel.fromJson({ ...json, room_info: { room_id: 3 } })
  expect(drawn).toBe(3)
  end()
})

test('a stored value comes back as its own type or not at all', () => {
  const box = new MemoryBox()
  setStorage(box)
  LocalStore.put('app_launch_count', 1)
  LocalStore.put('app_launch_count', 2, { bindAccount: true })
  // Without options the key ends in `null`, with `bindAccount` in `_bind_account`, so the two
  // values never meet.
  expect(box.keys()).toEqual(['app_launch_countnull', 'app_launch_count_bind_account'])
  // A number stored where a boolean belongs reads as null.
  box.put('is_switchnull', 1)
  expect(LocalStore.get('is_switch')).toBeNull()
  LocalStore.delete('app_launch_count')
  expect([LocalStore.get('app_launch_count'), LocalStore.get('app_launch_count', { bindAccount: true })]).toEqual([
    null,
    2,
  ])
  // Without a storage, writing is silently dropped and reading gives null.
  setStorage(null)
  LocalStore.put('app_launch_count', 3)
  expect(LocalStore.get('app_launch_count')).toBeNull()
})

test('what is an account’s own stays hidden from the next one on this device', () => {
  setStorage(new MemoryBox())
  // `ofAccount()` without an id follows whoever is signed in, so the store must be provided first.
  const user = provideUserStore()
  const signIn = (userId: number) => user.restore(UserTokenModel.of({ userId }))
  signIn(7)
  LocalStore.put('Fertilizer_auto_purchase', true, ofAccount())
  signIn(8)
  expect(LocalStore.get('Fertilizer_auto_purchase', ofAccount())).toBeNull()
  signIn(7)
  expect(LocalStore.get('Fertilizer_auto_purchase', ofAccount())).toBe(true)
  LocalStore.delete('Fertilizer_auto_purchase', ofAccount())
  expect(LocalStore.get('Fertilizer_auto_purchase', ofAccount())).toBeNull()
  // Closes the last session, so that no signed-in account is left for the tests that follow.
  user.clearSession()
})

test('a throttled action runs at once and then rests; a debounced one waits for the last call', () => {
  const run = vi.fn()
  // The result tells whether the call was held back: false means that it ran.
  expect([throttle('a', 5000, run), throttle('a', 5000, run)]).toEqual([false, true])
  vi.advanceTimersByTime(5000)
  expect(throttle('a', 5000, run)).toBe(false)
  cancelThrottle('a')
  expect(throttle('a', 5000, run)).toBe(false)
  // The first call, the one after the rest of 5000 ms, and the one after the cancel.
  expect(run).toHaveBeenCalledTimes(3)
  // Calls come at 0, 900 and 1800 ms, each before the 1000 ms of the one before are over. At 2700
  // nothing has run; at 2800 the last call does, once.
  for (let at = 0; at < 3; at++) {
    debounce('b', 1000, run)
    vi.advanceTimersByTime(900)
  }
  expect(run).toHaveBeenCalledTimes(3)
  vi.advanceTimersByTime(100)
  expect(run).toHaveBeenCalledTimes(4)
})

// A Chinese character or a simple emoji counts 2. The heart comes to 4 because a variation
// selector follows it, and half of a surrogate pair counts 1.
test.each([
  ['', 0],
  ['abc', 3],
  ['你好', 4],
  ['a😀', 3],
  ['❤️', 4],
  ['é', 1],
  ['\ud83d', 1],
])('%j is %i units long', (text, length) => expect(textDisplayLength(text)).toBe(length))

test('a text is cut by whole characters', () => {
  // Ten characters of 2 units fill the 20 exactly; the eleventh would make 22.
  expect(cutToDisplayLength('一二三四五六七八九十十一', 20)).toBe('一二三四五六七八九十')
  // The family is several emoji joined into one character. It does not fit in the 5 units left
  // after "abc", so it goes as a whole and is not split.
  expect(cutToDisplayLength('abc👨‍👩‍👧', 8)).toBe('abc')
  expect(lastCharacterOf('abc👨‍👩‍👧')).toBe('👨‍👩‍👧')
})

test('pictures with words have a name for each language', () => {
  vi.stubGlobal('navigator', { language: 'ja-JP' })
  // A dot that begins the file name, or stands in a folder's name, starts no extension: there the
  // language goes to the very end.
  expect(['a/b.png', 'assets/.hidden', 'x.y/z'].map(localizedAssetPath)).toEqual([
    'a/b_ja.png',
    'assets/.hidden_ja',
    'x.y/z_ja',
  ])
  vi.stubGlobal('navigator', { language: 'fr' })
  // Only English and Japanese have a suffix, so French keeps the plain path.
  expect(localizedAssetPath('a/b.png')).toBe('a/b.png')
  vi.unstubAllGlobals()
})
