/*
 * Serves the community rules as one page: a quiet opening sentence, then a heading and a paragraph
 * for each pair in `RULES`, in the order of the array.
 */
import type { Hono } from 'hono'
import { html } from 'hono/html'
import { say } from '../texts'
import { webPage } from './webPage'

const RULES: readonly [name: string, text: string][] = [
  ['好好说话', '把对面当成坐在身边的人。不辱骂，不嘲笑，不起哄。'],
  ['尊重拒绝', '别人不想聊、不想上麦、不想加好友，都不需要理由。'],
  ['保护自己', '不要透露住址、证件和验证码。有人向你借钱或推荐投资，请直接举报。'],
  ['内容有底线', '色情、暴力、赌博、诈骗，以及任何违法内容，发现一次即封禁。'],
  ['保护未成年人', 'Lumiq 只面向成年人。监护人可以在「青少年模式」中锁定应用。'],
  ['看到就说', '长按消息、打开主页右上角或房间菜单，都可以举报。我们会在 24 小时内处理。'],
]

/** How people treat each other here. */
export function serveRules(site: Hono) {
  // `say` runs inside the handler, anew for each request, not once when the module loads.
  site.get('/pages/rules.html', (c) =>
    webPage(
      c,
      '社区公约',
      html`<p class="quiet">${say('大家在一起，舒服最重要。')}</p>${RULES.map(([name, text]) => html`<h2>${say(name)}</h2><p>${say(text)}</p>`)}`,
    ),
  )
}
