import type { Hono } from 'hono'
import { html, raw } from 'hono/html'
import { int, text } from '../../src/models/Model'
import { type Api, answer, refuse, type Subject } from '../server/http'
import type { Table } from '../store/Table'
import { tr } from '../texts'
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
const KINDS = ['晚风', '晴天', '壁炉', '薄荷', '深海', '棉花糖']
const LEAST_SECONDS = 2

function serve(api: Api, world: World) {
  api.post('/v1/voice_assessment', { url: text, seconds: int }, (me, { url, seconds }) => {
    if (!url || seconds < LEAST_SECONDS) return refuse('这段录音太短了，再读一遍吧')
    const kind = KINDS[[...url].reduce((sum, character) => sum + character.charCodeAt(0), 0) % KINDS.length]!
    world.voiceKinds.put(me.id, kind)
    return answer({ kind: tr(kind) })
  })
}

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
    kind.textContent = answer.data.data.kind
    step('known')
  } finally {
    pelmo.dismissLoading()
  }
})
leave.onclick = () => pelmo.close()
step('ready')`

const LOOK = `
  [data-on] { display: none; }
  [data-step=ready] [data-on~=ready], [data-step=recording] [data-on~=recording], [data-step=recorded] [data-on~=recorded],
  [data-step=known] [data-on~=known] { display: block; }
  :root:not([data-app]) button, [data-app] .outside { display: none; }
  .outside { animation: appear 1s 3s both; }
  @keyframes appear { from { opacity: 0 } }
  .line { color: #fff; font-size: 20px; text-align: center; text-wrap: balance; }
  .large { color: #ff7300; font-size: 32px; font-weight: 600; text-align: center; }
  .plain { margin-top: 12px; background: #ffffff1a; }`

function servePage(site: Hono) {
  site.get('/voice-assessment/start', (c) => {
    const words = { hear: tr('试听'), stop: tr('停止'), failed: tr('没有成功，请再试一次') }
    const button = (id: string, steps: string, label: string, look = '') =>
      html`<button id="${id}" data-on="${steps}" class="${look}">${tr(label)}</button>`
    return webPage(
      c,
      '声音鉴定',
      html`<style>${raw(LOOK)}</style>
<div id="steps"><p class="quiet" data-on="ready recording recorded">${tr('用平时说话的声音，读出下面这句话。')}</p>
<p class="quiet" data-on="known">${tr('你的声音像')}</p>
<div class="card"><p class="line" data-on="ready recording recorded">${tr(LINE)}</p><p class="large" id="kind" data-on="known"></p></div>
<p class="large" id="time" data-on="recording recorded"></p>
${button('record', 'ready', '开始录音')}${button('done', 'recording', '读完了')}${button('send', 'recorded', '提交')}
${button('hear', 'recorded', '试听', 'plain')}${button('again', 'recorded', '重新录音', 'plain')}${button('leave', 'known', '好的')}</div>
<p class="quiet outside">${tr('请在 Lumiq 中打开这个页面')}</p>
<script type="module">const words = ${raw(JSON.stringify(words))}${raw(SCRIPT)}</script>`,
      { hasBackButton: true },
    )
  })
}

export const voiceAssessment: Subject = { tables: ['voiceKinds'], serve, serveSite: servePage }
