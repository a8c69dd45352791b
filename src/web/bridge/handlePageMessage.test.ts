import { expect, onTestFinished, test, vi } from 'vitest'
import { startTestCloud } from '../../../testing/startTestCloud'
import { Controller } from '../../core/Controller'
import { layers } from '../../core/layers'
import { reactive } from '../../core/reactive'
import { provide } from '../../core/services'
import type { Trust } from '../hosts'
import { JumpManager } from '../JumpManager'
import type { WebPageController } from '../page/WebPageController'
import { ConnectedPage } from './ConnectedPage'
import { handlePageMessage } from './handlePageMessage'
import { voiceEvents } from './voiceEvents'

/**
 * `trust` chooses which table of actions the page may use; by default it is the full one.
 */
async function openPage(trust: Trust = 'all') {
  const cloud = await startTestCloud()
  const mei = await cloud.signIn({ nickname: '小梅' })
  vi.stubGlobal('location', new URL(cloud.origin))
  onTestFinished(() => void vi.unstubAllGlobals())
  // Has just the members that these tests touch. The reactive ones are real, so that a test can
  // read what an action has set.
  const web = {
    wantsBar: reactive(false),
    title: reactive(''),
    isSeen: reactive(true),
    close() {},
    goBack() {},
    visit() {},
    setStatusBarLight() {},
  }
  const told: [name: string, ...values: any[]][] = []
  const tell = (text: string) => {
    const call = JSON.parse(text)
    // The insets are told on construction and again when the bar changes. Leaving them out lets a
    // test expect an empty `told`.
    if (call[0] !== '_setInsets') told.push(call)
  }
  const page = new ConnectedPage(web as unknown as WebPageController, tell, trust)
  onTestFinished(() => page.dispose())
  // `JSON.stringify` drops undefined, so an action asked without data sends a message that has no
  // `data` at all.
  const ask = (action: unknown, data?: unknown) => handlePageMessage(page, JSON.stringify({ action, data }))
  return { ...cloud, mei, web, page, told, ask }
}

/**
 * The last three are names that plain objects inherit: a lookup without `Object.hasOwn` would find
 * them.
 */
const ACTIONS = `setShowNavigationBar setTitle setStatusBarLight visit goBack close toast console dismissLoading
  openDeepLink getUserToken httpGet httpPost requestPermission checkPermission isPermissionGranted
  requestMultiplePermissions startAudioRecord stopAudioRecord cancelAudioRecord playLocalAudio playNetworkAudio
  pauseAudioPlayback resumeAudioPlayback stopAudioPlayback uploadFile saveImageToGallery pickImages
  pauseAudioRecord constructor __proto__ toString`.split(/\s+/)
/**
 * As a computed key, `__proto__` makes an ordinary property, which is also written to the JSON.
 */
const KEYS = `requestId url data filePath fileBase64 fileType sceneType permissionType permissionTypes maxDuration
  maxCount title show message isLight queryParameters isAnswer __proto__`.split(/\s+/)
const VALUES = [
  null,
  true,
  -1,
  0.5,
  1e300,
  '',
  ' ',
  '%',
  '../..',
  'javascript:1',
  'pelmo://%',
  [],
  [null],
  {},
  { a: [] },
]

// The 32 actions, 18 keys and 15 values make 8640 pairs. Six of the values are strings, so 6 × 32
// = 192 pairs carry a usable `requestId` and are skipped, as they would rightly be answered.
test('10,000 messages that ask for nothing sensible change nothing, and the page can go on', async () => {
  const { ask, page, told, mei } = await openPage()
  const outside = vi.fn()
  // With the mock as its way out, any web address that `openDeepLink` let through would show up in
  // `outside.mock.calls`.
  provide('JumpManager', new JumpManager(outside))
  const before = [Controller.open, layers.peek()]
  for (const text of ['', '{', 'null', '[]', '5', '"x"', '{"action":5}', '{"action":"toast","data":[]}']) {
    await handlePageMessage(page, text)
  }
  const asked = ACTIONS.flatMap((action) => KEYS.flatMap((key) => VALUES.map((value) => [action, { [key]: value }])))
  for (const [action, data] of asked) if (!isRequest(data)) await ask(action, data)
  // Guards the test itself: if one of the lists shrank, the loop would pass while trying little.
  expect(asked.length).toBeGreaterThan(8000)
  expect([told, outside.mock.calls, [Controller.open, layers.peek()]]).toEqual([[], [], before])
  // The quote and the backslash in the id show that it survives the JSON in both directions
  // unchanged.
  await ask('getUserToken', { requestId: 'a"\\b' })
  expect(told).toEqual([['onGetUserTokenResponse', 'a"\\b', expect.objectContaining({ success: true })]])
  expect(told[0]![2].data.user_id).toBe(mei.id)
})

test('a page that has closed hears nothing more, and begins nothing', async () => {
  const { ask, page, told, hold } = await openPage()
  const release = hold('/api/v1/user/self')
  const asked = ask('getUserInfo')
  // The page closes while its request is still held back, so the answer comes too late and `call`
  // drops it.
  page.dispose()
  // Counted after closing, so that only what `startAudioRecord` might open could change it.
  const standing = Controller.open
  release()
  await asked
  await ask('startAudioRecord', { requestId: '1' })
  expect([told, Controller.open]).toEqual([[], standing])
})

test('a recording that has come to its longest belongs to the page like one that it stopped', async () => {
  const { page, told } = await openPage()
  // Calls the recorder's event directly, as no real recording of 60,000 ms is needed to see the
  // page told of 60 seconds and granted the file.
  const { recorder } = voiceEvents(page)
  recorder!.onCompleted!({ filePath: '/tmp/own.aac', errorMessage: null, durationMs: 60_000 })
  expect(told).toEqual([['onAudioRecordComplete', expect.objectContaining({ success: true, durationSeconds: 60 })]])
  expect([page.fileAt('/tmp/own.aac'), page.fileAt('/tmp/other.aac')]).toEqual(['/tmp/own.aac', null])
})

// The web addresses fail because their origin is not the server's; '//elsewhere…' is a full host,
// not a path. The files named by path were never granted. Scene 12 lies past the eleven known
// ones, while '9' is valid and fails later, because sound is not taken as bytes.
test.each([
  ['httpGet', { url: 'https://elsewhere.example/api/v1/user/self' }, 'onHttpError'],
  ['httpPost', { url: '//elsewhere.example/api/v1/user/self' }, 'onHttpError'],
  ['httpGet', { url: 'javascript:1' }, 'onHttpError'],
  ['uploadFile', { filePath: 'settings.json', sceneType: 'roomcover' }, 'onUploadActionResponse'],
  ['uploadFile', { fileBase64: 'aGk=', sceneType: 12 }, 'onUploadActionResponse'],
  ['uploadFile', { fileBase64: 'aGk=', sceneType: '9', fileType: 'AUDIO' }, 'onUploadActionResponse'],
  ['saveImageToGallery', { filePath: 'settings.json' }, 'onSaveImageResponse'],
  ['playLocalAudio', { filePath: 'settings.json' }, 'onAudioPlayActionResponse'],
])('%s of %o is refused', async (action, data, answer) => {
  const { ask, told } = await openPage()
  await ask(action, { requestId: '1', ...data })
  expect(told).toEqual([[answer, '1', expect.objectContaining({ success: false })]])
})

/** With an id of its own it would be answered. */
const isRequest = (data: any) => typeof data.requestId === 'string'

test('the terms set their title and bar, and learn nothing of who reads them', async () => {
  const { ask, told, web } = await openPage('titleAndBar')
  await ask('setTitle', { title: '用户协议' })
  // No `show` is given, so its default of true applies and turns the bar from false to true.
  await ask('setShowNavigationBar', {})
  // These carry an id and still get no answer: for this trust the actions do not exist, so nothing
  // is even refused.
  for (const action of ['getUserToken', 'getUserInfo', 'httpGet', 'pickImages'])
    await ask(action, { requestId: '1', url: '/api/v1/user/self' })
  expect([web.title.value, web.wantsBar.value, told]).toEqual(['用户协议', true, []])
})
