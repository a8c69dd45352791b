// What lets a phone keep the app: a worker that knows everything that was built, and what a home screen wants to know.
import { createHash } from 'node:crypto'
import { readdirSync, readFileSync } from 'node:fs'
import { VitePWA } from 'vite-plugin-pwa'
import settings from '../settings.json' with { type: 'json' }

const PICTURES = 'public/assets'

/** Changes with any of the app's own pictures. */
export function picturesVersion(): string {
  const digest = createHash('md5')
  for (const path of readdirSync(PICTURES, { recursive: true, encoding: 'utf8' }).toSorted()) {
    if (path.endsWith('.svg')) digest.update(readFileSync(`${PICTURES}/${path}`))
  }
  return digest.digest('hex').slice(0, 6)
}

export const keptApp = () =>
  VitePWA({
    strategies: 'injectManifest',
    srcDir: 'src/platform/offline',
    filename: 'worker.ts',
    injectRegister: null,
    injectManifest: {
      rollupFormat: 'iife',
      globPatterns: ['**/*.{html,js,css,woff2,wasm,svg}'],
      // Nobody needs it where no Sentry service is named.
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
