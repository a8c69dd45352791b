import { fileURLToPath } from 'node:url'
import tailwindcss from '@tailwindcss/vite'
import { defineConfig } from 'vite'
import { compressedCode } from '../../compressedCode.ts'
import { picturesVersion } from '../../installableApp.ts'
import { pageScript } from '../../pageScript.ts'
import { targets } from '../../phones.mjs'

// Builds the pages in which the benches measure the app and its parts.

const here = fileURLToPath(new URL('.', import.meta.url))
const project = `${here}../../../`

// Otherwise the bundler would tell how long each plugin took.
const checks = { pluginTimings: false }

export default defineConfig({
  root: `${here}..`,
  publicDir: `${project}public`,
  plugins: [tailwindcss(), pageScript(), compressedCode()],
  define: { 'import.meta.env.VITE_PICTURES': JSON.stringify(picturesVersion()) },
  resolve: { dedupe: ['preact', '@preact/signals'] },
  worker: { rolldownOptions: { checks } },
  build: {
    outDir: `${project}dist/bench`,
    emptyOutDir: true,
    target: targets,
    assetsDir: 'code',
    modulePreload: { polyfill: false },
    rolldownOptions: {
      input: [`${here}app.html`, `${here}empty.html`, `${here}part.html`],
      checks,
    },
  },
})
