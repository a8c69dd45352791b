import { realpathSync } from 'node:fs'
import tailwindcss from '@tailwindcss/vite'
import { defineConfig } from 'vitest/config'
import { middayZone } from './testing/middayZone.mjs'
import { TestOrder } from './testing/TestOrder.ts'
import { bundledPages } from './tools/bundledPages.ts'
import { codeGroups } from './tools/codeGroups.ts'
import { compiledAhead } from './tools/compiledAhead.ts'
import { compressedCode } from './tools/compressedCode.ts'
import { installableApp, picturesVersion } from './tools/installableApp.ts'
import { pageScript } from './tools/pageScript.ts'
import { phoneStyles } from './tools/phoneStyles.ts'
import { targets } from './tools/phones.mjs'
import { stylesInCode } from './tools/stylesInCode.ts'

// On a busy machine the bundler would tell everybody who starts the app how long each plugin took.
const checks = { pluginTimings: false }

export default defineConfig(({ command, isSsrBuild }) => ({
  cacheDir: '.vite',
  plugins: [
    tailwindcss(),
    bundledPages(),
    !isSsrBuild && [installableApp(), pageScript(), compiledAhead(), phoneStyles(), stylesInCode(), compressedCode()],
  ],
  define: { 'import.meta.env.VITE_PICTURES': JSON.stringify(command === 'build' ? picturesVersion() : 'dev') },
  resolve: { dedupe: ['preact', '@preact/signals'] },
  // Bundled early, it would not find its other half beside it.
  optimizeDeps: { exclude: ['@sqlite.org/sqlite-wasm'] },
  // Checkouts of one repository may share their packages.
  server: { fs: { allow: ['.', realpathSync('node_modules')] } },
  worker: { rolldownOptions: { checks } },
  build: {
    rolldownOptions: {
      checks,
      output: isSsrBuild ? {} : { codeSplitting: { groups: codeGroups } },
    },
    ...(isSsrBuild
      ? { outDir: 'dist/cloud', target: 'node20', copyPublicDir: false }
      : { outDir: 'dist/app', target: targets, assetsDir: 'code', modulePreload: { polyfill: false } }),
  },
  test: {
    include: ['src/**/*.test.{ts,tsx}', '{cloud,testing,tools}/**/*.test.ts'],
    // Every machine tests the same phone.
    setupFiles: 'testing/setup.ts',
    env: { TZ: middayZone() },
    // Long enough for the busiest machine, where clouds that are killed again and again need ten times as long as
    // otherwise: only what hangs waits so long.
    testTimeout: 600_000,
    hookTimeout: 60_000,
    // Loading the app and its cloud anew for each file would take longer than all tests.
    isolate: false,
    sequence: { sequencer: TestOrder },
    expect: { poll: { timeout: 30_000 } },
  },
}))
