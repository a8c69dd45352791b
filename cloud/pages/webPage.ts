import { readFileSync } from 'node:fs'
import type { Context, Hono } from 'hono'
import { html, raw } from 'hono/html'
import { askedLanguage, type CloudText, tr, translateMarked } from '../texts'

/** A web page in the look of the app. It has a back button of its own, or the app shows its bar above it. */
export async function webPage(
  c: Context,
  title: CloudText,
  content: ReturnType<typeof html>,
  { hasBackButton = false, status = 200 as 200 | 404 } = {},
) {
  const page = await html`<!doctype html>
<html lang="${askedLanguage()}"><head><meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<meta name="color-scheme" content="dark"><title>${tr(title)}</title><link rel="preload" href="/pages/figtree.woff2" as="font" type="font/woff2" crossorigin>
<style>${raw(LOOK)}</style>${appScript({ hasBackButton })}</head>
<body>${hasBackButton ? html`<button class="back" aria-label="${tr('返回')}" onclick="pelmo.goBack()"></button>` : ''}
<h1>${tr(title)}</h1>${content}</body></html>`
  return c.html(translateMarked(String(page), askedLanguage()), status, framedByApp(c))
}

/** The styles of all our web pages. */
const LOOK = `
  @font-face { font-family: Figtree; src: url(/pages/figtree.woff2) format("woff2"); font-weight: 400 700; font-display: optional; unicode-range: U+20-FF; }
  @font-face { font-family: "Figtree signs"; src: url(/pages/figtree.woff2) format("woff2"); font-weight: 400 700; font-display: optional; unicode-range: U+2010-2026; }
  body {
    box-sizing: border-box; max-width: 680px; min-height: 100vh; margin: 0 auto;
    padding: 20px 20px calc(var(--safe-area-bottom, 0px) + 40px);
    background: #10101a; color: rgb(255 255 255 / 80%); overflow-wrap: anywhere; -webkit-text-size-adjust: 100%;
    font: 0.9375rem/1.75 Figtree, "PingFang SC", "Noto Sans CJK SC", "Microsoft YaHei", system-ui, sans-serif;
  }
  /* A Chinese font draws quotation marks and common characters in its own way. */
  body:lang(en) { font-family: Figtree, "Figtree signs", system-ui, sans-serif; }
  body:lang(ja) { font-family: Figtree, "Hiragino Sans", "Noto Sans CJK JP", "Noto Sans JP", "Yu Gothic", Meiryo, sans-serif; }
  h1 { margin: 0; color: #fff; font-size: 1.5rem; line-height: 1.35; }
  h2 { margin: 28px 0 4px; color: #fff; font-size: 1.0625rem; }
  p { margin: 8px 0; }
  p, li { text-wrap: pretty; }
  :lang(ja) :is(h1, h2, p, li) { word-break: auto-phrase; }
  .quiet { color: #94949f; font-size: 0.8125rem; }
  .card { margin: 20px 0; padding: 20px 16px; border-radius: 16px; background: #1f1628; }
  button {
    width: 100%; height: 3rem; margin-top: 24px; border: 0; border-radius: 16px; background: #ff7300; color: #fff;
    font: inherit; font-size: 1rem; font-weight: 500; cursor: pointer;
  }
  button:active { opacity: .7; }
  b { color: #fff; font-weight: 600; }
  .back { display: none; width: 44px; height: 44px; margin: calc(var(--safe-area-top, 0px) - 16px) 0 10px -14px; background: none; }
  .back::before { content: ""; display: block; width: 10px; height: 10px; margin: auto; border: solid #fff; border-width: 0 0 2px 2px; rotate: 45deg; }
  /* It works only in the app. Its space is kept until the app has answered. */
  [data-framed] .back { display: block; }
  [data-framed]:not([data-app]) .back { visibility: hidden; }
  .badges { display: grid; grid-template-columns: auto 1fr; align-items: center; gap: 14px 20px; }
  .badges img { height: 24px; }`

/** This machine has two names: the app is opened under one, and shows web pages from the other. */
const OTHER_NAMES: Readonly<Record<string, string>> = { localhost: '127.0.0.1', '127.0.0.1': 'localhost' }

/** Who may show a page in a frame: the app, but never from the page's own host, where the page could read the app. */
function framesOf(url: string): string {
  const { protocol, hostname, port } = new URL(url)
  const other = OTHER_NAMES[hostname]
  return other ? `${protocol}//${other}${port && `:${port}`}` : "'self'"
}

/**
 * Lets a page talk to the app that shows it. It marks a framed page before anything is drawn, so that nothing moves
 * later. A page without a back button asks for the app's bar, and hides its own title.
 */
export const appScript = ({ hasBackButton = false } = {}) =>
  raw(`<script>if (parent !== window && origin !== 'null') document.documentElement.dataset.framed = ''</script>
<script type="module" src="/pelmo.js"></script>
<script type="module">window.pelmo?.setTitle(document.title)${hasBackButton ? '' : '; window.pelmo?.setShowNavigationBar(true)'}</script>
${hasBackButton ? '' : '<style>[data-framed] h1 { display: none }</style>'}`)

export const framedByApp = (c: Context) => ({ 'Content-Security-Policy': `frame-ancestors ${framesOf(c.req.url)}` })

/** Answers for addresses that don't exist: browsers get a page, all others a short text. */
export const answerNotFound = (c: Context) =>
  c.req.header('Accept')?.includes('text/html')
    ? webPage(c, '页面不存在', html`<p>${tr('它可能已经下线了。')}</p>`, { status: 404 })
    : c.text('404 Not Found', 404)

/** The app's font for Latin letters. */
export function servePageFont(site: Hono) {
  const font = readFileSync('src/ui/fonts/figtree.woff2')
  site.get('/pages/figtree.woff2', (c) =>
    c.body(font, 200, { 'Content-Type': 'font/woff2', 'Cache-Control': 'public, max-age=31536000, immutable' }),
  )
}
