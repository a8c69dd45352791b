import type { Hono } from 'hono'
import { html } from 'hono/html'
import { levelBands } from '../pictures/levels'
import { type CloudText, tr } from '../texts'
import { webPage } from './webPage'

/** Explains levels. The app shows this page without a bar, so it has a back button of its own. */
export function serveLevelsPage(site: Hono) {
  site.get('/levels', (c) =>
    webPage(
      c,
      '等级说明',
      html`<p class="quiet">${tr('等级越高，名字旁边的徽章越特别。')}</p>
<div class="card badges">${levelBands.map(
        ({ min, max }) => html`<img src="/pictures/level/${min}.svg" alt=""><span>Lv.${min} – ${max}</span>`,
      )}</div>
<h2>${tr('怎样升级')}</h2>${SOURCES.map(([name, text]) => html`<p><b>${tr(name)}</b>　${tr(text)}</p>`)}`,
      { hasBackButton: true },
    ),
  )
}

const SOURCES: readonly [name: CloudText, text: CloudText][] = [
  ['说话', '在派对房上麦、和朋友私聊'],
  ['分享', '发布动态，收到点赞和评论'],
  ['心意', '送出礼物，或者收到礼物'],
  ['坚持', '每天签到，完成福利中心的任务'],
]
