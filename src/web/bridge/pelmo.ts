// Our web pages load this to talk to the app: it gives them `window.pelmo`. It is built as its own file, `/pelmo.js`.
import { connectToApp } from '../../platform/framedPage'
import { openLinksInApp } from './openLinksInApp'

type Values = Record<string, any>
interface Promised {
  resolve(answer: unknown): void
  reject(answer: unknown): void
}

/** How much of the page the phone's own edges cover, where the app does not tell. */
const USUAL_INSETS = { flutterNavigationHeight: 88, flutterSafeAreaTop: 20, flutterSafeAreaBottom: 34 }

/**
 * Builds the page's side of the bridge. Requests leave through `tell` as an action's name with its
 * data; the app's answers come back as calls to functions of `pelmo`, matched to their promise by
 * the request's id.
 */
function putPelmo() {
  // Keeps an object that is already there, so that what the page has put on it stays unless a
  // member below has the same name.
  const pelmo: Values = ((window as any).pelmo ??= {})
  // Looks up `postMessage` at each call, which is why it can be written before that function is
  // set further down.
  const tell = (action: string, data: Values = {}) => pelmo.postMessage(JSON.stringify({ action, data }))
  // Null until the app has told its insets for the first time; `_setInsets` and `onReady` both
  // depend on that.
  let insets: object | null = null

  /** Makes a function that asks the app for something; `map` keeps its promise until the answer comes. */
  const asking =
    (map: string, action: string, read: (...values: any[]) => Values = () => ({})) =>
    (...values: unknown[]) =>
      new Promise((resolve, reject) => {
        const requestId = pelmo._createRequestId()
        // Stored before the request is sent, so that an answer always finds its promise.
        pelmo[map][requestId] = { resolve, reject }
        tell(action, { requestId, ...read(...values) })
      })

  /** Makes the function that the app calls with its answers to the promises in `map`. */
  const settling =
    (map: string, settle: (promised: Promised, answer: any) => void) => (requestId: string, answer: unknown) => {
      const promised = pelmo[map][requestId]
      // Removed before settling, so that each request is settled once at most: a second answer, or
      // one with an unknown id, finds nothing and is passed over.
      delete pelmo[map][requestId]
      if (promised) settle(promised, answer)
    }
  const resolve = (promised: Promised, answer: unknown) => promised.resolve(answer)
  const reject = (promised: Promised, answer: unknown) => promised.reject(answer)
  // For requests whose good and bad answers arrive through the same function. Anything but a
  // `success` of exactly true rejects, with the whole answer as the reason.
  const bySuccess = (promised: Promised, answer: Values) =>
    answer.success === true ? promised.resolve(answer) : promised.reject(answer)

  // Plays at once unless the page says exactly false. A volume or speed left out is undefined and
  // so vanishes from the JSON.
  const sound = (options: Values = {}) => ({
    autoPlay: options.autoPlay !== false,
    repeat: options.repeat || false,
    volume: options.volume,
    speed: options.speed,
  })

  // These must match the names given to `asking` and `settling`: 'http' makes `_httpCallbacks`.
  // Without its map, a request would throw before it was sent.
  for (const map of [
    'userToken',
    'http',
    'permission',
    'audioRecord',
    'audioPlay',
    'upload',
    'saveImage',
    'pickImages',
  ])
    pelmo[`_${map}Callbacks`] ??= {}

  Object.assign(pelmo, {
    // The app calls functions by name, with values: no text is ever run as code.
    postMessage: connectToApp((text) => {
      // The text '["onHttpResponse","7_a",{}]' calls `pelmo.onHttpResponse('7_a', {})`.
      const [name, ...values] = JSON.parse(text)
      // The name is looked up when the call comes, so functions that the page adds or replaces
      // later are reached, and a name it lacks is ignored.
      pelmo[name]?.(...values)
    }),
    // The time since the page loaded, then up to nine random base-36 characters; `slice` starts at
    // 2 to cut off the '0.'.
    _createRequestId: () => `${performance.now()}_${Math.random().toString(36).slice(2, 11)}`,

    setShowNavigationBar: (show: boolean) => tell('setShowNavigationBar', { show }),
    setTitle: (title: string) => tell('setTitle', { title }),
    setStatusBarLight: (isLight: boolean) => tell('setStatusBarLight', { isLight }),
    goBack: () => tell('goBack'),
    close: () => tell('close'),
    toast: (message: string) => tell('toast', { message }),
    // Only an explicit false leaves the page usable under the overlay; leaving the argument out
    // blocks it.
    showLoadingSync: (blockAction?: boolean) => tell('showLoadingSync', { blockAction: blockAction !== false }),
    dismissLoading: () => tell('dismissLoading'),
    openDeepLink: (url: string) => tell('openDeepLink', { url }),
    // Returns its values directly, not as a promise, and does not ask the app.
    getDeviceInfo: () => ({ platform: 'android', isApp: true, version: '1.0.0' }),

    // Has no id and no promise, unlike `getUserToken`: the result comes through the two functions
    // below, which only log it until the page puts its own in their place.
    getUserInfo: () => tell('getUserInfo'),
    onGetUserInfoSuccess: (info: unknown) => console.log('获取用户信息成功:', info),
    onGetUserInfoError: (error: unknown) => console.log('获取用户信息失败:', error),
    getUserToken: asking('_userTokenCallbacks', 'getUserToken'),
    onGetUserTokenResponse: settling('_userTokenCallbacks', (promised, answer) =>
      answer.success === true ? promised.resolve(answer.data) : promised.reject(answer),
    ),

    httpGet: asking('_httpCallbacks', 'httpGet', (url, options) => ({ url, queryParameters: options?.params || {} })),
    httpPost: asking('_httpCallbacks', 'httpPost', (url, data) => ({ url, data: data || {} })),
    onHttpResponse: settling('_httpCallbacks', resolve),
    onHttpError: settling('_httpCallbacks', reject),

    requestPermission: asking('_permissionCallbacks', 'requestPermission', (permissionType, options) => ({
      permissionType,
      preRequestTitle: options?.preRequestTitle,
    })),
    checkPermission: asking('_permissionCallbacks', 'checkPermission', (permissionType) => ({ permissionType })),
    isPermissionGranted: asking('_permissionCallbacks', 'isPermissionGranted', (permissionType) => ({
      permissionType,
    })),
    requestMultiplePermissions: asking('_permissionCallbacks', 'requestMultiplePermissions', (permissionTypes) => ({
      permissionTypes,
    })),
    onPermissionResponse: settling('_permissionCallbacks', resolve),
    onPermissionError: settling('_permissionCallbacks', reject),

    startAudioRecord: asking('_audioRecordCallbacks', 'startAudioRecord', (options) => ({
      maxDuration: options?.maxDuration,
    })),
    pauseAudioRecord: asking('_audioRecordCallbacks', 'pauseAudioRecord'),
    resumeAudioRecord: asking('_audioRecordCallbacks', 'resumeAudioRecord'),
    stopAudioRecord: asking('_audioRecordCallbacks', 'stopAudioRecord'),
    cancelAudioRecord: asking('_audioRecordCallbacks', 'cancelAudioRecord'),
    onAudioRecordActionResponse: settling('_audioRecordCallbacks', bySuccess),

    playLocalAudio: asking('_audioPlayCallbacks', 'playLocalAudio', (filePath, options) => ({
      filePath,
      ...sound(options),
    })),
    playNetworkAudio: asking('_audioPlayCallbacks', 'playNetworkAudio', (url, options) => ({
      url,
      ...sound(options),
    })),
    pauseAudioPlayback: asking('_audioPlayCallbacks', 'pauseAudioPlayback'),
    resumeAudioPlayback: asking('_audioPlayCallbacks', 'resumeAudioPlayback'),
    stopAudioPlayback: asking('_audioPlayCallbacks', 'stopAudioPlayback'),
    onAudioPlayActionResponse: settling('_audioPlayCallbacks', bySuccess),

    uploadFile: asking(
      '_uploadCallbacks',
      'uploadFile',
      ({ filePath, fileType, sceneType, fileBase64, fileName } = {}) => ({
        filePath,
        fileType,
        sceneType,
        fileBase64,
        fileName,
      }),
    ),
    // Does not settle the upload's promise, which waits for `onUploadActionResponse`.
    onUploadProgress: (requestId: string, info: unknown) => console.log('upload progress', requestId, info),
    onUploadActionResponse: settling('_uploadCallbacks', bySuccess),

    saveImageToGallery: asking(
      '_saveImageCallbacks',
      'saveImageToGallery',
      ({ filePath, imageBase64, quality, fileName } = {}) => ({ filePath, imageBase64, quality, fileName }),
    ),
    onSaveImageResponse: settling('_saveImageCallbacks', bySuccess),
    pickImages: asking('_pickImagesCallbacks', 'pickImages', ({ maxCount, maxPixelSize, imageQuality } = {}) => ({
      maxCount: maxCount || 1,
      maxPixelSize,
      imageQuality,
    })),
    onPickImagesResponse: settling('_pickImagesCallbacks', bySuccess),

    /** The first thing that the app tells. Style sheets see it as well: `[data-app]`, `--safe-area-top`. */
    _setInsets(values: { flutterSafeAreaTop: number; flutterSafeAreaBottom: number }) {
      const { dataset, style } = document.documentElement
      // Only at the first call, while `insets` is still null. The app tells the insets again
      // whenever the page sets its bar, and that must not add the listeners anew.
      if (!insets) openLinksInApp((url, options) => tell('visit', { url, ...options }))
      dataset.app = ''
      style.setProperty('--safe-area-top', `${values.flutterSafeAreaTop}px`)
      style.setProperty('--safe-area-bottom', `${values.flutterSafeAreaBottom}px`)
      insets = values
      // Puts the sizes on `pelmo` itself too, for scripts that read them there.
      Object.assign(pelmo, insets)
    },
    onReady() {
      // `||=` also replaces a 0, so a told top inset of 0 becomes 20 here, and the next line sets
      // it back to 0. If the app has told nothing yet, assigning null changes nothing and the
      // usual sizes stay.
      for (const [name, size] of Object.entries(USUAL_INSETS)) pelmo[name] ||= size
      Object.assign(pelmo, insets) // they may well be 0
    },
  })

  // The browser's own function is kept, since calling `console.log` from within its replacement
  // would never end.
  const { log } = console
  console.log = (...values) => {
    log(...values)
    // The app takes a single text, so the values are joined with spaces.
    tell('console', { message: values.join(' ') })
  }

  // Once the page is complete, no further 'load' event will come, so waiting for one would leave
  // the sizes unset.
  if (document.readyState === 'complete') pelmo.onReady()
  else addEventListener('load', pelmo.onReady)
}

// Outside the app, a page has nobody to ask.
if (parent !== window) putPelmo()
