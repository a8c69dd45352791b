import { serveStatic } from '@hono/node-server/serve-static'
import type { Context, Hono } from 'hono'
import { compress } from 'hono/compress'

/** Code has a digest in its name, pictures have one behind "?": what lies under such an address never changes. */
const isLasting = (path: string, c: Context) =>
  /[\\/]code[\\/]/.test(path) || (path.endsWith('.svg') && c.req.url.includes('?'))

/** Serves the built app. */
export function serveApp(site: Hono, folder: string) {
  site.use('*', compress())
  site.use(
    '*',
    serveStatic({
      root: folder,
      precompressed: true,
      onFound(path, c) {
        c.header('Cache-Control', isLasting(path, c) ? 'public, max-age=31536000, immutable' : 'no-cache')
        // Other sites must not frame the app: they could trick people into taps. The app frames its own documents.
        const place = path.endsWith('index.html') ? "'none'" : "'self'"
        if (path.endsWith('.html')) c.header('Content-Security-Policy', `frame-ancestors ${place}`)
      },
    }),
  )
}
