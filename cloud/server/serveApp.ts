import { serveStatic } from '@hono/node-server/serve-static'
import type { Context, Hono } from 'hono'
import { compress } from 'hono/compress'

/** Serves the built app. */
export function serveApp(site: Hono, folder: string) {
  site.use('*', compress())
  site.use(
    '*',
    serveStatic({
      root: folder,
      precompressed: true,
      onFound(path, c) {
        c.header('Cache-Control', howToKeep(path, c))
        if (path.endsWith('index.html') && !isOpenedByItself(c)) {
          // A site that has opened the app could lead its tab elsewhere later, to a page that looks like it.
          c.header('Cross-Origin-Opener-Policy', 'same-origin-allow-popups')
        }
        // Other sites must not frame the app: they could trick people into taps. The app frames its own documents.
        const place = path.endsWith('index.html') ? "'none'" : "'self'"
        if (path.endsWith('.html')) c.header('Content-Security-Policy', `frame-ancestors ${place}`)
      },
    }),
  )
}

/**
 * Code has a digest in its name, pictures have one behind "?": what lies under such an address never changes. The server
 * names some pictures without one: these are kept for a day, and so shown without a network.
 */
function howToKeep(path: string, c: Context): string {
  const isPicture = path.endsWith('.svg')
  const isLasting = /[\\/]code[\\/]/.test(path) || (isPicture && c.req.url.includes('?'))
  if (isLasting) return 'public, max-age=31536000, immutable'
  return isPicture ? 'public, max-age=86400' : 'no-cache'
}

/** No other site has led here. Otherwise the browser changes its process at each start, and WebKit's driver hangs. */
const isOpenedByItself = (c: Context) => ['none', 'same-origin'].includes(c.req.header('Sec-Fetch-Site') ?? '')
