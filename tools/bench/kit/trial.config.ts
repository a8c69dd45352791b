import { defineConfig } from '@playwright/test'

// Lets each bench look once whether all is still there that it measures: `npm test -- benches`.
process.env.BENCH_TRIAL = '1'

export default defineConfig({
  testMatch: 'trial.spec.ts',
  fullyParallel: true,
  workers: '100%',
  timeout: 300_000,
  reporter: 'list',
  outputDir: '../../../test-results/benches',
})
