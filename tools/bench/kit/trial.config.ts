import { defineConfig } from '@playwright/test'

// Lets each bench look once whether all is still there that it measures: `npm test -- benches`.
process.env.BENCH_TRIAL = '1'

export default defineConfig({
  testMatch: 'trial.spec.ts',
  fullyParallel: true,
  workers: '100%',
  timeout: 300_000,
  retries: 1, // what is gone is gone at the second look, too; a busy machine may have been late at the first
  reporter: 'list',
  outputDir: '../../../test-results/benches',
})
