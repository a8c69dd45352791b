/*
 * Builds small dark pages on the server and registers their routes on a Hono site. `webPage` wraps
 * a title and a content fragment in a complete document with the shared style. `servePages` uses
 * it for the community rules, while it answers the addresses of the terms with redirects to static
 * files. Text put into an `html` template is escaped by Hono; the stylesheet and the back button
 * are constants that go through `raw` instead.
 */
import type { Hono } from 'hono'
import { html, raw } from 'hono/html'

/**
 * Needs `raw` when it is put into the page: escaping would turn the quotes around the font names
 * into entities, which browsers do not decode inside a style element.
 */
const LOOK = `
  body {
    box-sizing: border-box; max-width: 680px; min-height: 100vh; margin: 0 auto; padding: 20px 20px 48px;
    background: #10101a; color: rgb(255 255 255 / 80%); overflow-wrap: anywhere; -webkit-text-size-adjust: 100%;
    font: 15px/1.75 system-ui, "PingFang SC", "Noto Sans CJK SC", "Microsoft YaHei", sans-serif;
  }
  h1 { margin: 0; color: #fff; font-size: 24px; line-height: 1.35; }
  h2 { margin: 28px 0 4px; color: #fff; font-size: 17px; }
  p { margin: 8px 0; }
  .quiet { color: #94949f; font-size: 13px; }
  .card { margin: 20px 0; padding: 20px 16px; border-radius: 16px; background: #1f1628; }
  button {
    width: 100%; height: 48px; margin-top: 24px; border: 0; border-radius: 16px; background: #ff7300; color: #fff;
    font: inherit; font-size: 16px; font-weight: 500; cursor: pointer;
  }
  button:active { opacity: .7; }
  b { color: #fff; font-weight: 600; }
  .back { width: 44px; height: 44px; margin: 0 0 0 -14px; background: none; }
  .back::before { content: ""; display: block; width: 10px; height: 10px; margin: auto; border: solid #fff; border-width: 0 0 2px 2px; rotate: 45deg; }
  .badges { display: grid; grid-template-columns: auto 1fr; align-items: center; gap: 14px 20px; }
  .badges img { height: 24px; }`

// The app puts `pelmo` into the pages it shows.
const BACK = raw(
  `<button class="back" aria-label="返回" onclick="window.pelmo?.goBack ? pelmo.goBack() : history.back()"></button>`,
)

/** A web page in the look of the app that opens it. */
export const webPage = (
  title: string,
  content: ReturnType<typeof html>,
  { hasWayBack = false } = {},
) => html`<!doctype html>
<html lang="zh-CN"><head><meta charset="utf-8"><meta name="viewport" content="width=device-width, initial-scale=1">
<meta name="color-scheme" content="dark"><title>${title}</title><style>${raw(LOOK)}</style></head>
<body>${hasWayBack ? BACK : ''}<h1>${title}</h1>${content}</body></html>`

const RULES = [
  ['好好说话', '把对面当成坐在身边的人。不辱骂，不嘲笑，不起哄。'],
  ['尊重拒绝', '别人不想聊、不想上麦、不想加好友，都不需要理由。'],
  ['保护自己', '不要透露住址、证件和验证码。有人向你借钱或推荐投资，请直接举报。'],
  ['内容有底线', '色情、暴力、赌博、诈骗，以及任何违法内容，发现一次即封禁。'],
  ['保护未成年人', 'Lumiq 只面向成年人。监护人可以在「青少年模式」中锁定应用。'],
  ['看到就说', '长按消息、打开主页右上角或房间菜单，都可以举报。我们会在 24 小时内处理。'],
]

/**
 * The key is the name in the address, the value the name of the file without its ending.
 */
const TERMS = { agreement: 'user_service_agreement', privacy: 'privacy' }

export function servePages(site: Hono) {
  for (const [name, file] of Object.entries(TERMS)) {
    // Both forms of an address lead to the same file: `/term/cn/agreement.html` and
    // `/term/agreement` go to `/assets/web/user_service_agreement.html`.
    for (const path of [`/term/cn/${name}.html`, `/term/${name}`]) {
      site.get(path, (c) => c.redirect(`/assets/web/${file}.html`))
    }
  }

  // The mapped sections are an array of `html` fragments, which Hono joins without commas and does
  // not escape a second time.
  site.get('/pages/rules.html', (c) =>
    c.html(
      webPage(
        '社区公约',
        html`<p class="quiet">大家在一起，舒服最重要。</p>${RULES.map(([name, text]) => html`<h2>${name}</h2><p>${text}</p>`)}`,
      ),
    ),
  )
}
