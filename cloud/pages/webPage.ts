import type { Context } from 'hono'
import { html, raw } from 'hono/html'
import { askedLanguage, say } from '../texts'

const LOOK = `
  body {
    box-sizing: border-box; max-width: 680px; min-height: 100vh; margin: 0 auto;
    padding: 20px 20px calc(var(--safe-area-bottom, 0px) + 40px);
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
  .back { display: none; width: 44px; height: 44px; margin: calc(var(--safe-area-top, 0px) - 16px) 0 10px -14px; background: none; }
  .back::before { content: ""; display: block; width: 10px; height: 10px; margin: auto; border: solid #fff; border-width: 0 0 2px 2px; rotate: 45deg; }
  /* Only the app can take it. */
  [data-app] .back { display: block; }
  .badges { display: grid; grid-template-columns: auto 1fr; align-items: center; gap: 14px 20px; }
  .badges img { height: 24px; }`

/** This machine has two names. The app lives under one, and shows the pages of the other. */
const OTHER_NAMES: Readonly<Record<string, string>> = { localhost: '127.0.0.1', '127.0.0.1': 'localhost' }

/** Who may show the page in a frame: the app, and never the page's own host, where it could read the app. */
function framesOf(url: string): string {
  const { protocol, hostname, port } = new URL(url)
  const other = OTHER_NAMES[hostname]
  return other ? `${protocol}//${other}${port && `:${port}`}` : "'self'"
}

/** Lets a page speak with the app that shows it, and gives the app's bar its title. */
export const APP_SCRIPT = raw(
  '<script type="module" src="/pelmo.js"></script><script type="module">window.pelmo?.setTitle(document.title)</script>',
)

export const framedByApp = (c: Context) => ({ 'Content-Security-Policy': `frame-ancestors ${framesOf(c.req.url)}` })

/**
 * A web page in the look of the app that opens it. The app's bar leads back where it stands; elsewhere the page brings
 * a way of its own.
 */
export const webPage = (c: Context, title: string, content: ReturnType<typeof html>, { hasWayBack = false } = {}) =>
  c.html(
    html`<!doctype html>
<html lang="${askedLanguage()}"><head><meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<meta name="color-scheme" content="dark"><title>${say(title)}</title><style>${raw(LOOK)}</style>${APP_SCRIPT}</head>
<body>${hasWayBack ? html`<button class="back" aria-label="${say('返回')}" onclick="pelmo.goBack()"></button>` : ''}
<h1>${say(title)}</h1>${content}</body></html>`,
    200,
    framedByApp(c),
  )
