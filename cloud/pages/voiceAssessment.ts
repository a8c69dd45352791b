/*
 * Serves a page for recording a fixed line, and the route that names a kind of voice for the
 * recording. The page's script records and uploads through `pelmo`, then posts the file's address
 * and length to the route. The route picks an entry of `KINDS` from the characters of that
 * address, not from the sound, and stores its name under the person's id. The answer returns to
 * the script, which fills in the result and moves the page to its last step. `/v1/user/conf` later
 * asks whether a person has an entry.
 */
import type { Hono } from 'hono'
import { html, raw } from 'hono/html'
import { int, text } from '../../src/models/Model'
import { type Api, answer, type CloudModule, refuse } from '../server/http'
import type { Table } from '../store/Table'
import { type CloudText, tr } from '../texts'
import type { World } from '../World'
import { webPage } from './webPage'

// The page where people read a line aloud, and are told what their voice is like.

declare module '../World' {
  interface World {
    /** What somebody's voice was found to be like. */
    voiceKinds: Table<string>
  }
}

const LINE = '今晚的月亮很好看，我把它分给你一半。'
/**
 * The length and order of this list decide the outcome, because a remainder is used as its index.
 * Adding, removing or moving an entry gives the same address another kind, while names already
 * stored stay as they are. The two colours end up as `--one` and `--two`, the ends of the gradient
 * in the result.
 */
const KINDS: readonly { name: CloudText; about: CloudText; colours: readonly [string, string] }[] = [
  { name: '晚风', about: '不急不慢，让人想多坐一会儿。', colours: ['#8a6bff', '#ff9ec4'] },
  { name: '晴天', about: '一开口，旁边的人就跟着笑了。', colours: ['#ffb347', '#ffe27a'] },
  { name: '壁炉', about: '低低的，暖暖的，适合讲很长的故事。', colours: ['#ff6a3d', '#ffb36b'] },
  { name: '薄荷', about: '清清爽爽，听完整个人都醒了。', colours: ['#2fbf9a', '#b6f2d0'] },
  { name: '深海', about: '安静又有分量，每个字都沉得住气。', colours: ['#2e6bd9', '#63d5e8'] },
  { name: '软糖', about: '软软的，说晚安的时候最好听。', colours: ['#ff7fb0', '#ffd1e6'] },
]
/**
 * The limit itself is enough: 2 seconds pass, 1 is refused. The number is the one the page reports
 * with its upload.
 */
const LEAST_SECONDS = 2

function serve(api: Api, world: World) {
  api.post('/v1/voice_assessment', { url: text, seconds: int }, (me, { url, seconds }) => {
    if (!url || seconds < LEAST_SECONDS) return refuse('这段录音太短了，再读一遍吧')
    // Adds up the character codes of the address and takes the remainder by the number of kinds,
    // so the same address gives the same kind. With six kinds, 'ab' gives 97 + 98 = 195, and 195 %
    // 6 = 3, which is '薄荷'. The remainder stays below the length of the list, so the `!` holds.
    const kind = KINDS[[...url].reduce((sum, character) => sum + character.charCodeAt(0), 0) % KINDS.length]!
    // The name is stored untranslated, so the entry doesn't depend on the language of the request;
    // the answer carries the translation.
    world.voiceKinds.put(me.id, kind.name)
    return answer({ kind: tr(kind.name), about: tr(kind.about), colours: kind.colours })
  })
}

/**
 * Runs right behind `const words = …` in the same script tag, and its leading line break ends that
 * statement. Names such as `record`, `hear` and `time` are the elements with those ids, which
 * browsers offer as globals, so an id and its use here must change together. `clip` is set when a
 * recording ends, before the buttons that need it appear. A failed upload or request shows a toast
 * and leaves the step at 'recorded', so the same clip can be sent again.
 */
const SCRIPT = `
let clip = null
const step = (name) => { document.body.dataset.step = name }
const orSay = (work) => async () => { try { await work() } catch (failure) { pelmo.toast(failure.message || words.failed) } }

pelmo.onAudioRecordProgress = ({ durationSeconds }) => { time.textContent = durationSeconds + '″' }
pelmo.onAudioRecordComplete = (done) => { clip = done; step(done.success ? 'recorded' : 'ready') }
pelmo.onAudioPlayStateChange = ({ state }) => { hear.textContent = state === 'playing' ? words.stop : words.hear }

record.onclick = again.onclick = orSay(async () => {
  pelmo.stopAudioPlayback().catch(() => {})
  await pelmo.startAudioRecord({ maxDuration: 30 })
  time.textContent = '0″'
  step('recording')
})
done.onclick = orSay(() => pelmo.stopAudioRecord())
hear.onclick = orSay(() => (hear.textContent === words.stop ? pelmo.stopAudioPlayback() : pelmo.playLocalAudio(clip.filePath)))
send.onclick = orSay(async () => {
  pelmo.showLoadingSync()
  try {
    const { url } = await pelmo.uploadFile({ filePath: clip.filePath, fileType: 'audio', sceneType: 'userSoundCard' })
    const answer = await pelmo.httpPost('/api/v1/voice_assessment', { url, seconds: clip.durationSeconds })
    if (!answer.success) throw answer
    const found = answer.data.data
    kind.textContent = found.kind
    about.textContent = found.about
    document.body.style.setProperty('--one', found.colours[0])
    document.body.style.setProperty('--two', found.colours[1])
    step('known')
  } finally {
    pelmo.dismissLoading()
  }
})
leave.onclick = () => pelmo.close()
step('ready')`

/**
 * An element with `data-on` is hidden unless the body's `data-step` is one of the words in its
 * list: "ready recording recorded" shows in three steps and is gone in 'known'. Outside the app,
 * the rule for `button` is more specific than the one for steps, so buttons stay hidden and the
 * `.outside` hint fades in after 3 seconds.
 */
const LOOK = `
  [data-on] { display: none; }
  [data-step=ready] [data-on~=ready], [data-step=recording] [data-on~=recording], [data-step=recorded] [data-on~=recorded],
  [data-step=known] [data-on~=known] { display: block; }
  :root:not([data-app]) button, [data-app] .outside { display: none; }
  .outside { animation: appear 1s 3s both; }
  @keyframes appear { from { opacity: 0 } }
  .line { color: #fff; font-size: 1.25rem; text-align: center; text-wrap: balance; }
  .large { color: #ff7300; font-size: 2rem; font-weight: 600; text-align: center; }
  .plain { margin-top: 12px; background: #ffffff1a; }
  [data-step=known] .task { display: none; }
  .result { text-align: center; }
  .result .large { color: #fff; margin: 0; }
  .sound { position: relative; width: min(168px, 22vh); aspect-ratio: 1; margin: 40px auto 32px; border-radius: 50%; background: linear-gradient(135deg, var(--one), var(--two)); }
  .sound::before, .sound::after { content: ""; position: absolute; inset: 0; z-index: -1; border-radius: 50%; background: var(--two); opacity: .25; animation: spread 3s infinite ease-out; }
  .sound::after { animation-delay: 1.5s; }
  @keyframes spread { to { opacity: 0; scale: 1.5; } }
  .sound svg { width: 100%; height: 100%; }
  .opened { display: flex; gap: 14px; align-items: center; text-align: start; }
  .opened img { width: 40px; height: 48px; }
  .opened p { margin: 0; }
  @media (prefers-reduced-motion: reduce) { .sound::before, .sound::after { animation: none; opacity: 0; } }`

function servePage(site: Hono) {
  site.get('/voice-assessment/start', (c) => {
    // The script can't call `tr`, so its words are translated here and handed over as JSON. It
    // also compares the text of the `hear` button with `words.stop` to know whether sound is
    // playing, so the two texts must differ.
    const words = { hear: tr('试听'), stop: tr('停止'), failed: tr('没有成功，请再试一次') }
    const button = (id: string, steps: string, label: CloudText, look = '') =>
      html`<button id="${id}" data-on="${steps}" class="${look}">${tr(label)}</button>`
    // `raw` is needed for the styles, the script and the JSON, because `html` would escape their
    // quotes and arrows. All other values go through the escaping.
    return webPage(
      c,
      '声音鉴定',
      html`<style>${raw(LOOK)}</style>
<div id="steps"><p class="quiet" data-on="ready recording recorded">${tr('用平时说话的声音，读出下面这句话。')}</p>
<div class="card task"><p class="line">${tr(LINE)}</p></div>
<div class="result" data-on="known" aria-live="polite"><div class="sound"><svg viewBox="0 0 168 168" aria-hidden="true"><path d="M48 74v20M60 62v44M72 48v72M84 66v36M96 52v64M108 64v40M120 76v16" stroke="#fff" stroke-width="6" stroke-linecap="round"/></svg></div>
<p class="quiet">${tr('你的声音像')}</p><p class="large" id="kind"></p><p id="about"></p>
<div class="card opened"><img src="/assets/images/home/balloon1.svg" alt=""><p>${tr('天空里有些信是说出来的。从现在起，你都能听到了。')}</p></div></div>
<p class="large" id="time" data-on="recording recorded"></p>
${button('record', 'ready', '开始录音')}${button('done', 'recording', '读完了')}${button('send', 'recorded', '提交')}
${button('hear', 'recorded', '试听', 'plain')}${button('again', 'recorded', '重新录音', 'plain')}${button('leave', 'known', '去听听他们的声音')}</div>
<p class="quiet outside">${tr('请在 Lumiq 中打开这个页面')}</p>
<script type="module">const words = ${raw(JSON.stringify(words))}${raw(SCRIPT)}</script>`,
      { hasBackButton: true },
    )
  })
}

export const voiceAssessment: CloudModule = { tables: ['voiceKinds'], serve, serveSite: servePage }
