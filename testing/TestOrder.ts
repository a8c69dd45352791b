import { readFileSync } from 'node:fs'
import type { TestSequencer, TestSpecification } from 'vitest/node'

/** In files that start a cloud or open a database, something may go on for a moment after the last test. */
const LASTING = /\/testing\/|fake-indexeddb/

/**
 * The order of test files. Those without a cloud or a database come first: what a cloud leaves waiting would run into
 * their fake clocks, since all files share a few processes. Then come those that kill clouds, as they take longest.
 */
export class TestOrder implements TestSequencer {
  shard = (files: TestSpecification[]) => files

  sort(files: TestSpecification[]) {
    const ranked = files.map((file) => {
      const text = readFileSync(file.moduleId, 'utf8')
      const rank = !LASTING.test(text) ? 0 : text.includes('startKillableCloud') ? 1 : 2
      return { file, rank, length: text.length }
    })
    return ranked.sort((one, other) => one.rank - other.rank || other.length - one.length).map(({ file }) => file)
  }
}
