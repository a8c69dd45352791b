/*
 * Serves a page for trying out the bridge `pelmo` by hand. `ASK` is the text of an object's
 * entries, which `SCRIPT` takes in and turns into one button each; `serveTryout` puts the finished
 * script into the page. The answer of the last button appears in one box, and audio events gather
 * in another. Some buttons build on others: recording or picking images sets `last`, which
 * playing, uploading and saving then use.
 */
import type { Hono } from 'hono'
import { html, raw } from 'hono/html'
import { webPage } from './webPage'

/** For whoever builds web pages: a button for each thing that a page may ask the app for. */
export function serveTryout(site: Hono) {
  // The ids in this markup are part of the script's contract: browsers offer elements with an id
  // as global variables, and the script uses `answer`, `buttons` and `events` that way without
  // looking them up. `raw` keeps its quotes and arrows from being escaped.
  site.get('/pages/tryout', (c) =>
    webPage(
      c,
      'window.pelmo',
      html`<p class="quiet">pelmo://web?url=/pages/tryout</p>
<style>
  pre { max-height: 30vh; overflow: auto; white-space: pre-wrap; font-size: 0.75rem; line-height: 1.5; }
  #buttons { display: flex; flex-wrap: wrap; gap: 8px; }
  #buttons button { width: auto; height: 36px; margin: 0; padding: 0 12px; font-size: 0.8125rem; }
</style>
<pre id="answer" class="card"></pre><div id="buttons"></div><pre id="events"></pre>
<p><a href="/levels">/levels</a>　<a href="https://example.org/">example.org</a></p>
<script type="module">${raw(SCRIPT)}</script>`,
      { hasBackButton: true },
    ),
  )
}

/** What each button asks the app for. `last` is the path of the last file that the app gave. */
const ASK = `
  setShowNavigationBar: () => pelmo.setShowNavigationBar(!(bar = !bar)),
  setTitle: () => pelmo.setTitle('新的标题'),
  setStatusBarLight: () => pelmo.setStatusBarLight(true),
  goBack: () => pelmo.goBack(),
  close: () => pelmo.close(),
  toast: () => pelmo.toast('你好'),
  showLoadingSync: () => { pelmo.showLoadingSync(); setTimeout(pelmo.dismissLoading, 2000) },
  openDeepLink: () => pelmo.openDeepLink('pelmo://setting'),
  getDeviceInfo: () => pelmo.getDeviceInfo(),
  getUserInfo: () => new Promise((tell) => { pelmo.onGetUserInfoSuccess = pelmo.onGetUserInfoError = tell; pelmo.getUserInfo() }),
  getUserToken: () => pelmo.getUserToken().then((token) => Object.keys(token)),
  httpGet: () => pelmo.httpGet('/api/v1/config/user_tags'),
  httpPost: () => pelmo.httpPost('/api/v1/user/phone/bind', { phone_number: '1' }),
  requestPermission: () => pelmo.requestPermission('microphone', { preRequestTitle: '用来试一试' }),
  checkPermission: () => pelmo.checkPermission('Camera'),
  isPermissionGranted: () => pelmo.isPermissionGranted('microphone'),
  requestMultiplePermissions: () => pelmo.requestMultiplePermissions(['photos', 'nothing', 'storage']),
  startAudioRecord: () => pelmo.startAudioRecord({ maxDuration: 60 }),
  stopAudioRecord: () => pelmo.stopAudioRecord().then(keep),
  cancelAudioRecord: () => pelmo.cancelAudioRecord(),
  playLocalAudio: () => pelmo.playLocalAudio(last),
  playNetworkAudio: () => pelmo.playNetworkAudio(location.origin + '/voices/1001.wav'),
  pauseAudioPlayback: () => pelmo.pauseAudioPlayback(),
  resumeAudioPlayback: () => pelmo.resumeAudioPlayback(),
  stopAudioPlayback: () => pelmo.stopAudioPlayback(),
  pickImages: () => pelmo.pickImages({ maxCount: 3 }).then(keep),
  uploadFile: () => pelmo.uploadFile({ filePath: last, sceneType: 'feedback', fileType: last.endsWith('.aac') ? 'audio' : 'image' }),
  saveImageToGallery: () => pelmo.saveImageToGallery({ filePath: last }),`

/**
 * Needs `pelmo` from the start, because the audio handlers are attached before the buttons are
 * made. `Promise.resolve` lets plain and promised results take the same way, and passing `say`
 * twice shows a rejection like an answer. `keep` remembers a single `filePath` or else the first
 * of `filePaths`, and passes the answer on. `bar` flips with each tap: the first sets it to false
 * and asks with true, the second asks with false. The doubled backslash leaves `\n` for the
 * browser; a single one would break the line inside the quotes.
 */
const SCRIPT = `
let bar = true
let last = '/tmp/nothing.png'
const keep = (answer) => { last = answer.filePath ?? answer.filePaths[0]; return answer }
const ask = {${ASK}
}
for (const event of ['RecordStateChange', 'RecordComplete', 'PlayStateChange'])
  pelmo['onAudio' + event] = (value) => { events.textContent += event + ' ' + JSON.stringify(value) + '\\n' }
for (const [name, run] of Object.entries(ask)) {
  const button = document.createElement('button')
  button.textContent = name
  button.onclick = async () => {
    answer.textContent = name + ' …'
    const say = (value) => { answer.textContent = name + ' ' + JSON.stringify(value, null, 1) }
    await Promise.resolve(run()).then(say, say)
  }
  buttons.append(button)
}`
