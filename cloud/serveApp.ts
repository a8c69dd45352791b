import { serveStatic } from '@hono/node-server/serve-static'
import type { Hono } from 'hono'
import { compress } from 'hono/compress'

/** Serves the built app. Its code carries its digest in its name and never changes. */
export function serveApp(site: Hono, folder: string) {
  site.use('*', compress())
  site.use(
    '*',
    serveStatic({
      root: folder,
      onFound: (path, c) =>
        c.header('Cache-Control', /[\\/]code[\\/]/.test(path) ? 'public, max-age=31536000, immutable' : 'no-cache'),
    }),
  )
}
