// Makes the app installable on phones: a service worker that knows all built files, and the manifest for home screens.
import { createHash } from 'node:crypto'
import { readdirSync, readFileSync } from 'node:fs'
import { VitePWA } from 'vite-plugin-pwa'
import settings from '../settings.json' with { type: 'json' }

const PICTURES = 'public/assets'

/** A short digest of all the app's own pictures. */
export function picturesVersion(): string {
  const digest = createHash('md5')
  for (const path of readdirSync(PICTURES, { recursive: true, encoding: 'utf8' }).toSorted()) {
    if (path.endsWith('.svg')) digest.update(readFileSync(`${PICTURES}/${path}`))
  }
  return digest.digest('hex').slice(0, 6)
}

export const installableApp = () =>
  VitePWA({
    strategies: 'injectManifest',
    srcDir: 'src/platform/offline',
    filename: 'worker.ts',
    injectRegister: null,
    injectManifest: {
      rollupFormat: 'iife',
      globPatterns: ['**/*.{html,js,css,woff2,wasm,svg}'],
      // Only needed when `settings.json` names a Sentry service.
      globIgnores: settings.crashDsn ? [] : ['**/openSentry-*'],
      maximumFileSizeToCacheInBytes: 2 ** 23,
    },
    includeManifestIcons: false,
    manifest: {
      name: 'Lumiq',
      short_name: 'Lumiq',
      description: '用声音认识新朋友',
      lang: 'zh-CN',
      orientation: 'portrait',
      theme_color: '#10101a',
      background_color: '#10101a',
      icons: [192, 512].map((size) => ({
        src: `assets/icons/home_${size}.png`,
        sizes: `${size}x${size}`,
        purpose: 'any maskable',
      })),
    },
  })
